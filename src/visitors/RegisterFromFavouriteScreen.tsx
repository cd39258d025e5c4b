import React from 'react';
import { StyleSheet, View, type ScrollView } from 'react-native';
import {
  AppText,
  brandColours,
  Button,
  colours,
  FieldFrame,
  Heading,
  Icon,
  Page,
  PlaceBar,
  radius,
  space,
  Touchable,
} from '@/kit';
import { Screen, type ScreenState } from '@/core/Screen';
import { chosenUnit, factsOf } from '@/core/unit/chosen';
import { ArrivalFields, type ExpectedArrival } from './ArrivalFields';
import type { FavouriteVisitorRecord } from './records';
import { registerVisit, refreshProjects, type UnitParams } from './registerVisit';
import { typedVisitor, VisitorFields } from './VisitorFields';

interface Params extends UnitParams {
  item: FavouriteVisitorRecord;
}

interface State extends ScreenState, ExpectedArrival {
  /** What is wrong with the day. */
  error?: string;
}

/** Registers the visit of a favourite visitor. */
export class RegisterFromFavouriteScreen extends Screen<Params, State> {
  static sameFor = ({ item }: Params) => item?.id;

  protected pageName: [string, string] = ['RegisterFromFavourite', 'RegisterFromFavourite'];
  state: State = { strRemarks: '' };
  private page = React.createRef<ScrollView>();

  protected onFocus(): void {
    void refreshProjects(this);
  }

  private clickRegisterVisitor = () =>
    this.oneAtATime(async () => {
      const { strRemarks, day } = this.state;
      if (!day) {
        const error = 'Please do not leave the date empty.';
        await this.tell('Alert', error);
        return this.setState({ error }, () => this.page.current?.scrollToEnd());
      }
      // The server knows its own record again.
      const visitors = [this.params.item ?? {}];
      await registerVisit(this, { ...this.params, remarks: strRemarks, day, visitors, expected_arrival_time: '' });
    });

  private place = chosenUnit(factsOf(this.params.unit_id));

  private reselect = (): void => this.open('FavouriteVisitorListScreen', { refreshing: true, ...this.place, action: 'add' });

  override async mayLeave(): Promise<boolean> {
    const { strRemarks, day } = this.state;
    return (!strRemarks && !day) || this.askYesNo({ message: 'Cancel visitor registration?' });
  }

  protected override onBack(): void {
    this.open('VisitorManagementScreen', { refreshing: true });
  }

  render() {
    const visitor = typedVisitor(this.params.item ?? {});
    const { accent } = brandColours();
    return (
      <Page
        title="Register From Favourite"
        left="back"
        onLeft={this.back}
        headerMore={<PlaceBar texts={[this.place.project_name, this.place.unit_name]} />}
        loading={this.state.bln_Loading}
        scroll
        scrollRef={this.page}
        footerYields
        footer={<Button title="Submit" onPress={this.clickRegisterVisitor} />}
      >
        <AppText colour={colours.inkSoft}>
          Please complete all the compulsory fields and select “Submit” to confirm registration.
        </AppText>
        <Heading>Favourite Visitor Details</Heading>
        <FieldFrame label="Name" required>
          <Touchable hasText onPress={this.reselect} style={styles.name}>
            <AppText bold numberOfLines={1} style={styles.text}>
              {visitor.strName}
            </AppText>
            <View style={styles.reselect}>
              <Icon name="user" size={18} colour={accent} />
              <AppText kind="label" colour={accent}>
                Reselect
              </AppText>
            </View>
          </Touchable>
        </FieldFrame>
        <VisitorFields visitor={visitor} />
        <ArrivalFields
          remarksLabel="Remarks"
          arrival={this.state}
          error={this.state.error}
          onChange={(change) => this.setState((state) => ({ ...state, ...change, error: undefined }))}
        />
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  name: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    minHeight: 48,
    paddingHorizontal: space.m,
    borderWidth: 1,
    borderColor: colours.line,
    borderRadius: radius.m,
    backgroundColor: colours.white,
  },
  text: { flex: 1 },
  reselect: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
});
