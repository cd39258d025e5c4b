import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { AppText, Button, colours, Page, space } from '@/kit';
import { Screen } from '@/core/Screen';
import { callGroup, type GroupState, type IntercomGroupRecord } from './callGroup';
import { CallPicture } from './CallPicture';

interface Params {
  item: IntercomGroupRecord;
}

/** One group of the management, and the button that calls it. */
export class IntercomDetailsScreen extends Screen<Params, GroupState> {
  protected pageName = 'Intercom Details';
  static sameFor = ({ item }: Params) => item?.id;
  state: GroupState = {};

  protected onFocus(): void {
    Global.CURRENT_PAGE = 'INTERCOMDETAILS';
  }

  private clickCall = () =>
    this.oneAtATime(async () => {
      if (this.params.item) await callGroup(this, this.params.item);
    }, 'call');

  render() {
    const name = this.params.item?.name ?? '';
    return (
      <Page
        title="Intercom Details"
        left="back"
        onLeft={this.back}
        scroll
        style={styles.page}
        footer={<Button title="Call" icon="phone" busy={this.state.calling !== undefined} onPress={this.clickCall} />}
      >
        <CallPicture />
        <View style={styles.texts}>
          <AppText kind="title" centred>
            {name}
          </AppText>
          <AppText centred colour={colours.inkSoft}>
            {`Intercom to ${name}.`}
          </AppText>
        </View>
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  page: { alignItems: 'center', justifyContent: 'center', gap: space.xl, padding: space.l, backgroundColor: colours.white },
  texts: { gap: space.xs },
});
