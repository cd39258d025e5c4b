import { ActivityIndicator, StyleSheet } from 'react-native';
import { Global, isLumo } from '@/core/Global';
import { searchFor } from '@/core/helpers/search';
import {
  AppText,
  brandColours,
  Card,
  filterLoaded,
  Icon,
  listAfter,
  ListHead,
  Page,
  radius,
  RecordList,
  SearchField,
  space,
  tellsList,
  Touchable,
  type Loaded,
} from '@/kit';
import { clickMenu } from '@/core/navigation/sideMenu';
import { asList, sameId } from '@/core/records';
import { Screen } from '@/core/Screen';
import { urgentRequest } from './urgentRequest';
import type { chosenUnit } from '@/core/unit/chosen';
import { callGroup, type GroupState, type IntercomGroupRecord } from './callGroup';

interface State extends GroupState {
  strSearch: string;
  intercomList?: Loaded<IntercomGroupRecord>;
}

/** The groups of the management that the chosen project's units can call. */
export class IntercomListScreen extends Screen<ReturnType<typeof chosenUnit>, State> {
  protected pageName = 'Intercom List';
  state: State = { strSearch: '' };

  protected onMount(): void {
    void this.requestIntercomList();
  }

  protected onFocus(): void {
    Global.CURRENT_PAGE = 'INTERCOMLIST';
  }

  protected onBack(): void {
    this.open('HomeScreen');
  }

  private requestIntercomList = async (): Promise<void> => {
    const isNews = this.asks();
    const outcome = await this.call<{ intercom_user_groups?: IntercomGroupRecord[] }>({
      ...urgentRequest(Global.INTERCOM_GROUP, { project_id: Global.PROJECT_ID }),
      lists: ['intercom_user_groups'],
      rules: { offline: 'alert' },
    });
    if (tellsList(outcome) && !isNews()) return;
    const groups = outcome.ok ? outcome.data?.intercom_user_groups : undefined;
    // Without a name nobody could tell whom its buttons call.
    const named = groups && asList(groups).map((group) => ({ ...group, name: group.name || 'Management' }));
    this.setState(({ intercomList }) => ({ intercomList: listAfter(outcome, named, intercomList) }));
  };

  private handleSearch = (strSearch: string) => this.setState({ strSearch });

  private clickCall = (group: IntercomGroupRecord) => this.oneAtATime(() => callGroup(this, group), `call ${group.id}`);

  render() {
    const { strSearch, intercomList } = this.state;
    const isSought = searchFor(strSearch);
    return (
      <Page
        title="Intercom"
        left="back"
        onLeft={this.back}
        right={isLumo() ? { icon: 'menu', label: 'Menu', onPress: clickMenu } : undefined}
      >
        <ListHead>
          <SearchField placeholder="Search name..." value={strSearch} onChange={this.handleSearch} />
        </ListHead>
        <RecordList
          records={filterLoaded(intercomList, ({ name }) => isSought(name))}
          renderItem={this.renderItem}
          empty="There is no intercom at this moment."
          emptyIcon="intercom"
          closing="never"
          onRefresh={this.requestIntercomList}
        />
      </Page>
    );
  }

  private renderItem = (group: IntercomGroupRecord) => {
    const { accent, accentSoft } = brandColours();
    const name = group.name ?? '';
    const isCalling = sameId(this.state.calling, group.id);
    return (
      <Card style={styles.row}>
        <Touchable hasText onPress={() => this.open('IntercomDetailsScreen', { item: group })} style={styles.name}>
          <Icon name="users" size={22} colour={accent} />
          <AppText bold style={styles.text}>
            {name}
          </AppText>
        </Touchable>
        <Touchable
          label={`Call ${name}`}
          aria-busy={isCalling}
          onPress={() => void this.clickCall(group)}
          style={[styles.call, isLumo() ? [styles.wide, { borderColor: accent }] : { backgroundColor: accentSoft }]}
        >
          {isCalling ? (
            <ActivityIndicator size="small" color={accent} />
          ) : isLumo() ? (
            <AppText kind="label" colour={accent}>
              Call
            </AppText>
          ) : (
            <Icon name="phone" size={20} colour={accent} />
          )}
        </Touchable>
      </Card>
    );
  };
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', paddingVertical: space.m },
  name: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: space.m },
  text: { flex: 1 },
  call: { borderRadius: radius.round, alignItems: 'center', justifyContent: 'center' },
  wide: { minWidth: 64, paddingHorizontal: space.m, borderWidth: 1 },
});
