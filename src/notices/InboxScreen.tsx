import { StyleSheet, View } from 'react-native';
import { fetchInvoice, fetchPayment } from '@/billing/fetchBills';
import { getLanguage } from '@/core/getLanguage';
import { Global } from '@/core/Global';
import { findAndReplace, toLowerCase } from '@/core/helpers/text';
import {
  AppText,
  Card,
  colours,
  filterLoaded,
  Icon,
  listAfter,
  Page,
  radius,
  RecordList,
  space,
  Touchable,
  type Loaded,
} from '@/kit';
import { reloadMenuBadge } from '@/core/navigation/sideMenu';
import { asList, sameId } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { tellRefusal } from '@/core/server/failures';
import { policies } from '@/core/server/policies';
import { fetchProjectList } from '@/core/unit/projects';
import { requestGeneralSettings } from '@/core/unit/keepForLodging';
import { readList, removeData, storeSoon } from '@/core/storage/store';
import { chooseUnit } from '@/core/unit/chosen';
import { fetchData, keptData, type DataKind, type UnitData } from '@/core/unit/data';
import { isListed, processContent, type InboxNotification } from './inboxTexts';
import { ownProjects } from '@/core/unit/ownUnits';
import { viewNotification, viewNotificationID } from './markNotificationRead';

interface State extends ScreenState {
  strNotification: Loaded<InboxNotification>;
}

/** What happened to the user's units, and the ways from each message to what it is about. */
export class InboxScreen extends Screen<object, State> {
  protected pageName = 'Notification';
  state: State = { strNotification: readList('NOTIFICATION') };
  /** Whoever comes back without a connection knows that already. */
  private toldOffline = false;

  protected onFocus(): void {
    Global.CURRENT_PAGE = 'INBOX';
    void this.requestNotification();
  }

  protected onBack(): void {
    this.open('HomeScreen', { refreshing: true });
  }

  private requestNotification = async (): Promise<void> => {
    const isNews = this.asks();
    const outcome = await this.call<InboxNotification[]>({
      lists: 'Data',
      path: Global.NOTIFICATION,
      rules: { offline: this.toldOffline ? 'silent' : 'alert', statusCode: 'alert', userNotFound: 'alert', versions: 'never' },
    });
    this.toldOffline = !outcome.ok && outcome.why === 'offline';
    // A success that says nothing of the list leaves it as it is.
    const list = outcome.ok && outcome.data !== undefined ? asList(outcome.data) : undefined;
    if (list && !isNews()) return;
    this.setState(({ strNotification }) => ({ strNotification: listAfter(outcome, list, strNotification) }));
    if (!list) return;
    reloadMenuBadge(list.length);
    if (list.length) storeSoon('NOTIFICATION', list);
    else removeData('NOTIFICATION');
  };

  // --- From a message to what it is about ---

  private clickNotification = (record: InboxNotification) =>
    this.oneAtATime(async () => {
      const type = toLowerCase(record.type);
      if (type === 'appointment_reminder') await this.openAppointment(record);
      else if (type === 'clearance_letter') await this.openUnit(record);
      else if (type === 'payment_received') await this.requestViewPayment(record);
      else if (type === 'payment_reminder' || type === 'invoice_ready') await this.requestViewInvoice(record);
      else await this.openIssue(record);
    });

  /** Looks for something in what the phone keeps of a unit, then in what the server has. */
  private async search<Kind extends DataKind, Found>(
    kind: Kind,
    record: InboxNotification,
    find: (data: UnitData[Kind]) => Found | undefined,
    missing: string,
  ): Promise<Found | undefined> {
    const { draw_plan_id = '' } = record;
    const kept = keptData(kind, draw_plan_id);
    const known = kept && find(kept);
    if (known) return known;
    const how = { policy: policies.unlogged, rules: { userNotFound: 'logout' } } as const;
    const outcome = await this.readFirst((press) => fetchData(kind, draw_plan_id, { screen: press, ...how }), { of: record.id });
    const found = outcome.ok && outcome.data ? find(outcome.data) : undefined;
    if (outcome.ok && !found) this.alertDialog(getLanguage('ALERT'), missing);
    return found;
  }

  private async openAppointment(record: InboxNotification): Promise<void> {
    if (record.id) viewNotificationID(record.id);
    const data = await this.search(
      'dashboard',
      record,
      ({ appointment }) => asList(appointment).find(({ id }) => sameId(id, record.appointment_id)),
      getLanguage('APPOINTMENT_NOT_FOUND'),
    );
    if (data) this.open('AppointmentDetailsScreen', { data, unit_id: record.draw_plan_id, isNews: true });
  }

  private async openIssue(record: InboxNotification): Promise<void> {
    const data = await this.search(
      'issues',
      record,
      (issues) => asList(issues).find(({ id }) => sameId(id, record.issue_id)),
      getLanguage('ISSUE_NOT_FOUND'),
    );
    if (!data) return;
    viewNotification(data.id ?? '');
    this.open('IssueDetailsScreen', { data, backPage: 'Inbox', unit_id: record.draw_plan_id });
  }

  /** The unit of a clearance letter becomes the chosen one, and the home screen shows it. */
  private async openUnit(record: InboxNotification): Promise<void> {
    if (record.id) viewNotificationID(record.id);
    const rules = { offline: 'silent', statusCode: 'log', refusal: 'silent', network: 'log, no speed' } as const;
    const outcome = await this.readFirst((press) => fetchProjectList({ screen: press, rules }), { of: record.id });
    if (!outcome.ok && ['expired', 'maintenance', 'superseded'].includes(outcome.why)) return;
    const projects = (outcome.ok && outcome.data) || ownProjects();
    const project = asList(projects).find(({ id }) => sameId(id, record.project_id));
    const unit = asList(project?.unit).find(({ id }) => sameId(id, record.draw_plan_id));
    if (!project || !unit) {
      if (!outcome.ok && outcome.why === 'refused') tellRefusal(this, outcome.message);
      return;
    }
    chooseUnit(project, unit);
    void requestGeneralSettings(project.id ?? '');
    this.open('HomeScreen', { refreshing: true });
  }

  private async requestViewInvoice(record: InboxNotification): Promise<void> {
    const number = record.invoice_number || record.reference_number;
    const found = await this.readFirst((press) => fetchInvoice(number, unitOf(record), press), { of: record.id });
    if (found) this.open('InvoiceDetailsScreen', { ...found, title: 'History', prev_title: 'Inbox' });
  }

  private async requestViewPayment(record: InboxNotification): Promise<void> {
    const number = record.invoice_number || record.reference_number;
    const found = await this.readFirst((press) => fetchPayment(number, unitOf(record), press), { of: record.id });
    if (found) this.open('PaymentDetailsScreen', { ...found, prev_title: 'Inbox' });
  }

  // --- Drawing ---

  private contentData = (record: InboxNotification) => {
    const { title, body } = processContent(record);
    return (
      <Touchable hasText onPress={() => void this.clickNotification(record)}>
        <Card style={styles.row}>
          <View style={styles.icon}>
            <Icon name="mail" size={20} colour={colours.white} />
          </View>
          <View style={styles.texts}>
            {/* "A-12-05" doesn't break at its dashes. */}
            {title ? <AppText bold>{findAndReplace(title, '-', '-\u2060')}</AppText> : null}
            {body ? <AppText>{body}</AppText> : null}
            <AppText kind="small" colour={colours.inkSoft}>
              {record.date_time}
            </AppText>
          </View>
        </Card>
      </Touchable>
    );
  };

  render() {
    const { strNotification, bln_Loading } = this.state;
    return (
      <Page title="Inbox" left="back" onLeft={this.back} loading={bln_Loading} loadingMessage={getLanguage('PLEASE_WAIT')}>
        <RecordList
          records={filterLoaded(strNotification, isListed)}
          renderItem={this.contentData}
          empty={'There is no inbox\nat this moment.'}
          onRefresh={this.requestNotification}
        />
      </Page>
    );
  }
}

const unitOf = ({ project_id = '', draw_plan_id = '' }: InboxNotification) => ({ project_id, unit_id: draw_plan_id });

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.m },
  icon: {
    width: 40,
    height: 40,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#F5A623',
  },
  texts: { flex: 1, gap: 2 },
});
