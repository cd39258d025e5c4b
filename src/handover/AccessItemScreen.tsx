/*
 * Shows the access items of one unit in two groups and, in their place, the page of a transaction
 * that was pressed. Kept data fills the first view, then each focus or refresh asks the server and
 * merges the reply into the state. The reply's two lists become one list of entries, which is
 * split again under headings when it is drawn. Which view shows depends on objTransaction alone,
 * and bln_Reason lays the reason card over the transaction's page. A cancellation runs from that
 * card through a confirmation and the request, with a reload handed along so that the open
 * transaction can follow the server.
 */
import { StyleSheet } from 'react-native';
import {
  Card,
  listAfter,
  ListRow,
  Page,
  ReasonCard,
  RecordList,
  space,
  tellsList,
  unlessEmpty,
  type IconName,
  type Loaded,
} from '@/kit';
import { convertAccessItemDate } from '@/core/helpers/dates';
import type { Group } from '@/core/helpers/groups';
import { firstletterUppercase, getText } from '@/core/helpers/text';
import { setLogEvent } from '@/core/phone/usageReports';
import {
  asList,
  sameId,
  type AccessItemInfo,
  type AccessItemTransaction,
  type Id,
  type SubmittedItemRecord,
} from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { factsOf } from '@/core/unit/chosen';
import { fetchData, keptData } from '@/core/unit/data';
import { cancelTitle, confirmCancellation, requestCancelAppointment, tellCancelled } from './cancelAppointment';
import { AccessItemTransactionPage } from './AccessItemTransactionPage';

/**
 * The id selects the data that is read and cancelled; the name is only passed on for display.
 */
interface Params {
  unit_id: Id;
  unit_name: string;
}

interface State extends ScreenState {
  /** What is submitted, and each change of hands. */
  entries: Loaded<Entry>;
  /** The transaction that shows in place of the lists. */
  objTransaction?: AccessItemTransaction;
  /** The reason for a cancellation is asked for. */
  bln_Reason: boolean;
}

/**
 * Exactly one of the two properties is present, and the code tells the kinds apart with "in"
 * tests, so an entry must never carry both or hold one as undefined.
 */
type Entry = { key: string } & ({ item: SubmittedItemRecord } | { transaction: AccessItemTransaction });

/** The keys, cards and other items that were submitted for a unit, and what happened to them. */
export class AccessItemScreen extends Screen<Params, State> {
  static sameFor = ({ unit_id }: Params) => unit_id;

  protected pageName = 'AccessItem';
  /**
   * Fields are set in the order they stand: the kept entries need this id, and the first state
   * needs the kept entries. Moving one of them up would make it read undefined.
   */
  private strUnitID = this.params.unit_id ?? '';
  /**
   * Read once, when the screen is made; later replies go into the state and leave this as it was.
   */
  private kept = entriesOf(keptData('accessItems', this.strUnitID));
  // Something may have been handed in since there was nothing.
  state: State = { entries: unlessEmpty(this.kept), bln_Reason: false };

  protected onFocus(): void {
    // An empty kept list is still an array and so counts as truthy: the overlay comes only when
    // nothing at all was kept and no entries are in the state.
    void this.requestAccessItem(this.kept || this.state.entries ? undefined : 'while reading');
  }

  private async requestAccessItem(overlay?: 'while reading'): Promise<void> {
    // Taken before the request and asked again after it, so that a reply which is no longer wanted
    // by then is not put on the screen.
    const isNews = this.asks();
    const outcome = await fetchData('accessItems', this.strUnitID, {
      screen: this,
      overlay,
      rules: { offline: 'silent', userNotFound: 'alert' },
    });
    // Undefined for a failed or outdated reply, which differs from an empty list: that one says
    // the server has no entries.
    const fresh = outcome.ok && isNews() ? entriesOf(outcome.data) : undefined;
    // What the phone keeps shows where nobody can tell, though it is empty.
    const kept = tellsList(outcome) ? undefined : this.kept;
    // The kept entries step in only where the state has none. The updater form reads the state as
    // it is now, not as it was before the wait.
    this.setState(({ entries = kept }) => ({ entries: listAfter(outcome, fresh, entries) }));
  }

  /** What the server has of the appointment now. One that is gone has no page. */
  private reloadTransaction = async (): Promise<void> => {
    // The wait comes first because the search below goes through the entries which this request
    // puts into the state.
    await this.byItself(() => this.requestAccessItem());
    // The open transaction is found again by its appointment id, since the reply brings new
    // objects. Without a match objTransaction becomes undefined, which brings the lists back, and
    // the reason card closes with it.
    this.setState(({ entries, objTransaction: open, bln_Reason }) => {
      const transactions = asList(entries).flatMap((entry) => ('transaction' in entry ? entry.transaction : []));
      const objTransaction = transactions.find(({ appointment_id }) => sameId(appointment_id, open?.appointment_id));
      return { objTransaction, bln_Reason: bln_Reason && !!objTransaction };
    });
  };

  private _onPressItem_Transaction = (objTransaction: AccessItemTransaction): void => {
    setLogEvent('AccessItem', 'Transaction Details');
    this.setState({ objTransaction });
  };

  /**
   * Goes back one level at a time: from a transaction to the lists, and from the lists out of the
   * screen.
   */
  protected override onBack(): void {
    if (this.state.objTransaction) this.setState({ objTransaction: undefined });
    else this.goBack();
  }

  private clickSubmit = (reason: string) =>
    this.oneAtATime(async () => {
      // Read before the confirmation, so the id stays that of the transaction the reason was given
      // for, even if the state changes during the wait.
      const { appointment_id = '' } = this.state.objTransaction ?? {};
      if (!(await confirmCancellation(this))) return;
      const unit = factsOf(this.strUnitID);
      // A declined confirmation or an unsuccessful request ends here, before the card is closed
      // and the success is told.
      if (!(await requestCancelAppointment(this, unit, appointment_id, reason, this.reloadTransaction))) return;
      this.setState({ bln_Reason: false });
      await tellCancelled(this);
    });

  render() {
    const { entries, objTransaction, bln_Reason, bln_Loading } = this.state;
    if (objTransaction)
      return (
        <AccessItemTransactionPage
          transaction={objTransaction}
          unit={this.params.unit_name ?? ''}
          loading={bln_Loading}
          onBack={this.back}
          onCancel={() => this.setState({ bln_Reason: true })}
          layers={
            bln_Reason ? (
              <ReasonCard
                title={cancelTitle}
                text="Please give a reason for the cancellation."
                placeholder="Cancellation reason..."
                submit="Submit"
                onSubmit={(reason) => void this.clickSubmit(reason)}
                onClose={() => this.setState({ bln_Reason: false })}
              />
            ) : null
          }
        />
      );
    return (
      <Page title="Access Item" left="back" onLeft={this.back} loading={bln_Loading}>
        <RecordList
          records={entries}
          keyOf={({ key }) => key}
          groupsOf={underHeadings}
          renderItem={(entry) => (
            <Card style={styles.card}>
              {'item' in entry ? (
                <SubmittedItem item={entry.item} />
              ) : (
                <Transaction transaction={entry.transaction} onPress={this._onPressItem_Transaction} />
              )}
            </Card>
          )}
          empty="No access items were submitted yet."
          emptyIcon="key"
          closing="never"
          onRefresh={() => this.requestAccessItem()}
        />
      </Page>
    );
  }
}

/**
 * Without info the result is undefined, for "not known yet", while info with two empty lists gives
 * an empty array. The prefix keeps the keys of both kinds apart: two items and one transaction
 * give "item 0", "item 1" and "transaction 0". Keys follow the position, so they hold only within
 * one reply.
 */
function entriesOf(info?: AccessItemInfo): Entry[] | undefined {
  return (
    info && [
      ...asList(info.item_submitted).map((item, index) => ({ key: `item ${index}`, item })),
      ...asList(info.item_transaction).map((transaction, index) => ({ key: `transaction ${index}`, transaction })),
    ]
  );
}

/**
 * Both groups are returned even when one has no entries, and within a group the order of the reply
 * is kept.
 */
const underHeadings = (entries: Entry[]): Group<Entry>[] => [
  { title: 'Submitted Items', data: entries.filter((entry) => 'item' in entry) },
  { title: 'Transaction', data: entries.filter((entry) => 'transaction' in entry) },
];

function SubmittedItem({ item: { possessor, name, code } }: { item: SubmittedItemRecord }) {
  const holder = firstletterUppercase(possessor);
  // Without a holder the icon is a bell; the comparison uses the holder's text after its first
  // letter was changed, not the text as it came.
  const icon = !holder ? 'bell' : holder === 'Handler' ? 'user' : 'building';
  return <ListRow icon={icon} title={name ?? ''} subtitle={[holder, getText(code)].filter(Boolean).join(' · ')} />;
}

interface TransactionProps {
  transaction: AccessItemTransaction;
  onPress: (transaction: AccessItemTransaction) => void;
}

function Transaction({ transaction, onPress }: TransactionProps) {
  const { status, code, created_at } = transaction;
  return (
    <ListRow
      icon={transactionIcon(status)}
      title={firstletterUppercase(status)}
      subtitle={[code, convertAccessItemDate(created_at ?? '')].filter(Boolean).join(' · ')}
      onPress={() => onPress(transaction)}
    />
  );
}

/**
 * The order decides: a status that mentions a submission gets the success icon whatever else it
 * says. The tests mind upper and lower case beyond the first letter of "submit", and what matches
 * neither, such as "Return", gets the undo icon.
 */
function transactionIcon(status?: string): IconName {
  if (!status) return 'bell';
  if (/[Ss]ubmit/.test(status)) return 'success';
  return status.includes('Rectification Appointment') ? 'repair' : 'undo';
}

const styles = StyleSheet.create({ card: { paddingVertical: space.xs } });
