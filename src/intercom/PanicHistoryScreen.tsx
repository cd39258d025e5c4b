import { StyleSheet, View } from 'react-native';
import { Global, isLumo } from '@/core/Global';
import { showDate } from '@/core/helpers/dates';
import { groupByDay, newestBy } from '@/core/helpers/groups';
import { AppText, Card, colours, Icon, LabelValue, listAfter, Page, RecordList, space, tellsList, type Loaded } from '@/kit';
import type { Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { urgentRequest } from './urgentRequest';

interface PanicAlertRecord {
  id: Id;
  type?: string;
  /** "2024-03-05 09:10:00" */
  created_at?: string;
  /** When the guard arrived. */
  updated_at?: string;
  owner_name?: string;
  guard_name?: string;
}

interface State extends ScreenState {
  arrPanicHistory?: Loaded<PanicAlertRecord>;
}

const dateOf = ({ created_at }: PanicAlertRecord) => created_at;
const inDays = (records: PanicAlertRecord[]) => groupByDay(records, { dateOf, latestFirst: true });

/** The past panic alerts of the chosen unit, newest first. */
export class PanicHistoryScreen extends Screen<object, State> {
  protected pageName = 'Panic Button History';
  state: State = {};

  protected onMount(): void {
    void this.requestPanicList();
  }

  protected onFocus(): void {
    Global.CURRENT_PAGE = 'PANICBUTTONHISTORY';
  }

  private requestPanicList = async (): Promise<void> => {
    const isNews = this.asks();
    const outcome = await this.call<{ panics?: PanicAlertRecord[] }>({
      ...urgentRequest(Global.PANICLIST, { drawing_plan_id: Global.UNIT_ID }),
      lists: ['panics'],
      rules: { refusal: 'silent' },
    });
    if (tellsList(outcome) && !isNews()) return;
    const panics = outcome.ok ? outcome.data?.panics : undefined;
    const newest = panics && newestBy(panics, dateOf);
    this.setState(({ arrPanicHistory }) => ({ arrPanicHistory: listAfter(outcome, newest, arrPanicHistory) }));
  };

  render() {
    return (
      <Page title="Security Alert History Log" left="back" onLeft={this.back}>
        <RecordList
          records={this.state.arrPanicHistory}
          groupsOf={isLumo() ? undefined : inDays}
          renderItem={renderItem}
          empty={'There is no panic button history\nat this moment.'}
          emptyIcon="alarm"
          closing="never"
          onRefresh={this.requestPanicList}
        />
      </Page>
    );
  }
}

const formatTime = (text?: string) => showDate(text, 'h:mm A');
const formatDay = (text?: string) => showDate(text, 'D MMM YYYY');

function renderItem({ type, created_at, updated_at, owner_name, guard_name }: PanicAlertRecord) {
  // Until something changes about an alert, nobody has come.
  const hasArrived = updated_at !== created_at;
  if (isLumo())
    return (
      <Card>
        <View style={styles.heading}>
          <AppText bold style={styles.type}>
            {type}
          </AppText>
          <AppText kind="small" colour={colours.inkSoft}>
            {formatDay(created_at)}
          </AppText>
        </View>
        <LabelValue label="Requested by" value={owner_name} />
        <LabelValue label="Attended by" value={guard_name} />
        <LabelValue label="Arrived at" value={hasArrived ? formatDay(created_at) : ''} />
      </Card>
    );
  return (
    <Card>
      <View style={[styles.heading, styles.divided]}>
        <Icon name="intercom" size={22} colour={colours.danger} />
        <View style={styles.type}>
          <AppText bold>{type}</AppText>
          <AppText kind="small" colour={colours.inkSoft}>
            {`Requested at ${formatTime(created_at)}`}
          </AppText>
        </View>
      </View>
      <LabelValue label="Attended by" value={guard_name} />
      <LabelValue label="Arrived at" value={hasArrived ? formatTime(updated_at) : ''} />
    </Card>
  );
}

const styles = StyleSheet.create({
  heading: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  divided: { paddingBottom: space.m, marginBottom: space.xs, borderBottomWidth: 1, borderBottomColor: colours.line },
  type: { flex: 1 },
});
