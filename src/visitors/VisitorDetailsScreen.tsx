import { StyleSheet, View } from 'react-native';
import { Global, isLumo } from '@/core/Global';
import { AppText, Button, Card, colours, Fact, Facts, Heading, Page, radius, space, StatusBand } from '@/kit';
import { showDate } from '@/core/helpers/dates';
import { asList, findAgain, sameId, type Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { storeRecord } from '@/core/storage/store';
import { chosenUnit, factsOf } from '@/core/unit/chosen';
import { requestVisits, unasked } from './visitorLists';
import type { VisitorEntry, VisitRecord } from './records';
import { knownTransport } from './transport';

interface Params {
  item: VisitRecord;
  /** The list that the visit was opened from. */
  title: 'Upcoming' | 'History';
  /** The unit that is visited; the chosen one when not given. */
  unit_id: Id;
}

interface State extends ScreenState {
  visit: VisitRecord;
}

const looks = {
  approved: { colour: '#3CC56E', soft: '#E5F8F8', icon: 'success' },
  other: { colour: '#E84C4F', soft: '#FFEAEB', icon: 'failure' },
} as const;

/** One visit: whether it is approved, who comes, and the way to cancel it. */
export class VisitorDetailsScreen extends Screen<Params, State> {
  static sameFor = ({ item }: Params) => item?.id;

  protected pageName = 'Visit Details';
  state: State = { visit: this.params.item ?? { id: '' } };

  private unit = factsOf(this.params.unit_id);

  private get isApproved(): boolean {
    return this.state.visit.status === 'Approved';
  }

  private get day(): string {
    return showDate(this.state.visit.expected_arrival_date, 'D MMM YYYY');
  }

  private get mayCancel(): boolean {
    return isLumo() ? this.isApproved : this.params.title !== 'History';
  }

  private displayRemoveVisitorAlert = () =>
    this.oneAtATime(async () => {
      if (await this.askYesNo({ message: 'Confirm to cancel this visit session?' })) await this.requestCancelVisitor();
    });

  private async requestCancelVisitor(): Promise<void> {
    const outcome = await this.call<{ pending_visitors?: VisitRecord[] }>({
      path: Global.CANCEL_VISITOR,
      fields: { client_id: Global.CLIENT_ID, visitor_id: this.state.visit.id },
      os: false,
      rules: { versions: 'never', userNotFound: 'alert' },
      overlay: 'show',
    });
    if (!outcome.ok) return outcome.why === 'refused' ? void this.lookAgain() : undefined;
    if (outcome.data?.pending_visitors) storeRecord('PENDINGVISITOR', outcome.data.pending_visitors);
    await this.tell('Visit Cancelled', 'You have successfully cancel this visit session.');
    this.close();
  }

  /** A visit that the server doesn't cancel may have been cancelled by a joint owner: nobody comes in by its pass. */
  private async lookAgain(): Promise<void> {
    const tabs = ['upcoming', 'history'] as const;
    const lists = await Promise.all(tabs.map((tab) => requestVisits(this, tab, this.unit.UNIT_ID, unasked)));
    const isThis = ({ id }: VisitRecord) => sameId(id, this.state.visit.id);
    const visit = findAgain(isThis, ...lists.map(({ records }) => records));
    if (visit === 'gone') this.close();
    else if (visit) this.setState({ visit });
  }

  private close(): void {
    const ended = this.state.visit.id;
    this.open('VisitorManagementScreen', { refreshing: true, ...chosenUnit(this.unit), ended });
  }

  private openPass = (visitor: VisitorEntry): void =>
    this.open('VisitorPassScreen', {
      item: visitor,
      date: this.day,
      coor: this.state.visit.project_coordinate ?? '',
      unit_id: this.unit.UNIT_ID,
    });

  private renderStatus() {
    const { status, updated_at } = this.state.visit;
    const look = this.isApproved ? looks.approved : looks.other;
    return (
      <View style={[styles.status, { backgroundColor: look.soft }]}>
        <StatusBand flat icon={look.icon} colour={look.colour} status={status} />
        <View style={styles.day}>
          <AppText kind="small" colour={colours.inkSoft}>
            Expected Arrival Date
          </AppText>
          <AppText kind="title">{this.day}</AppText>
          {status === 'Cancelled' ? (
            <AppText kind="small" colour={colours.dangerText}>
              {`* Visit cancelled on ${showDate(updated_at, 'DD MMM YYYY, hh:mm A')}`}
            </AppText>
          ) : null}
        </View>
      </View>
    );
  }

  private renderVisitor = (visitor: VisitorEntry, index: number) => {
    const { name, phone, transport } = visitor;
    return (
      <Card key={index}>
        <AppText kind="label" colour={colours.inkSoft}>{`VISITOR #${index + 1}`}</AppText>
        <AppText kind="heading">{name}</AppText>
        <Facts>
          <Fact icon="phone">{!phone || phone === 'null' ? '-' : phone}</Fact>
          <Fact icon={knownTransport(transport) === 'Vehicle' ? 'car' : 'walk'}>{knownTransport(transport)}</Fact>
        </Facts>
        {this.isApproved ? <Button title="View Pass" icon="qr" kind="secondary" onPress={() => this.openPass(visitor)} /> : null}
      </Card>
    );
  };

  render() {
    const { visitors, remarks } = this.state.visit;
    return (
      <Page
        title="Visitor Details"
        left="back"
        onLeft={() => this.open('VisitorManagementScreen')}
        right={this.mayCancel ? { icon: 'failure', label: 'Cancel visit', onPress: this.displayRemoveVisitorAlert } : undefined}
        loading={this.state.bln_Loading}
        scroll
      >
        {this.renderStatus()}
        <Heading>Visitor Details</Heading>
        {asList(visitors).map(this.renderVisitor)}
        <View style={styles.remarks}>
          <Heading>Remarks</Heading>
          <AppText colour={remarks ? colours.ink : colours.inkSoft}>{remarks || 'There are no remarks'}</AppText>
        </View>
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  status: { borderRadius: radius.l, overflow: 'hidden' },
  day: { alignItems: 'center', gap: space.xs, padding: space.l },
  remarks: { gap: space.s },
});
