import { StyleSheet, View } from 'react-native';
import {
  AppText,
  Button,
  colours,
  FilterSheet,
  listAfter,
  ListHead,
  Page,
  space,
  Tabs,
  tellsList,
  unlessEmpty,
  type Loaded,
} from '@/kit';
import { asList, type Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { factsOf } from '@/core/unit/chosen';
import { changeKept, keptData } from '@/core/unit/data';
import { amountDue, isPayable, totalOf } from './amounts';
import { fetchBills, fetchPayments, eachOnce, refusalRules, refusedInSilence, type BilledUnit } from './fetchBills';
import { choosePaymentMethod, findConfiguration } from './choosePaymentMethod';
import { BillHistoryList } from './BillHistoryList';
import { billHistory, paymentHistory, pendingBills } from './billSorting';
import { resumePayment } from './resumePayment';
import { PendingBills } from './PendingBills';
import {
  numberOf,
  type Amount,
  type BillingConfiguration,
  type InvoiceRecord,
  type PaymentTransactionRecord,
  type BillKind,
} from './records';
import { pendingSelection, isChosenByItself } from './tickedBills';
import { billColour, paymentColour } from './billStatuses';
import { unchanged } from './unchangedBills';

interface Params {
  /** Whose bills they are; those of the chosen unit when not given. */
  unit_id: Id;
  project_id: Id;
  /** The bills may have changed: they load anew. */
  refreshing: boolean;
}

/** What the server tells of a unit. */
interface Billing {
  invoices: Loaded<InvoiceRecord>;
  deposits: Loaded<InvoiceRecord>;
  /** Both together. */
  arrInvoices: Loaded<InvoiceRecord>;
  /** Those that wait for their payment, in the order in which they show. */
  arrPending: Record<BillKind, Loaded<InvoiceRecord>>;
  arrPayment: Loaded<PaymentTransactionRecord>;
  /** Missing until the server has told of the invoices. */
  account_balance?: Amount;
  deposit_total?: Amount;
  /** How the unit pays, once that is known. */
  configBilling?: BillingConfiguration;
}

const nothingYet: Billing = {
  invoices: undefined,
  deposits: undefined,
  arrInvoices: undefined,
  arrPending: { invoices: undefined, deposits: undefined },
  arrPayment: undefined,
};

const kinds: BillKind[] = ['invoices', 'deposits'];

const tabs = { pending: 0, invoices: 1, payment: 2 };

interface State extends ScreenState, Billing {
  /** The tab in front. */
  selectedIndex: number;
  /** The list in front under Pending. */
  pendingKind: BillKind;
  /** How the other two tabs are filtered or sorted. */
  strFilterActionInvoices: string;
  strFilterAction: string;
  bln_Filter: boolean;
}

/** The bills of a unit: what is to be paid, with the ticks for the next payment, and all that was billed and paid. */
export class BillingManagementScreen extends Screen<Params, State> {
  static override sameFor = ({ unit_id }: Partial<Params>) => unit_id;
  protected pageName = 'Billing';
  state: State = {
    ...nothingYet,
    selectedIndex: tabs.pending,
    pendingKind: 'invoices',
    strFilterActionInvoices: 'All',
    strFilterAction: 'Latest',
    bln_Filter: false,
  };
  private readonly unit = billedUnit(this.params);
  private readonly ticked = pendingSelection(this.unit.unit_id);
  private hasLoaded = false;

  protected onFocus(): void {
    if (!this.takeParam('refreshing') && this.hasLoaded) {
      // The details of a bill change the ticks.
      this.forceUpdate();
      return;
    }
    this.hasLoaded = true;
    // What was known before the payment says neither what is owed now nor that none was made.
    [...kinds, 'payments'].forEach((list) => this.hasChanged(list));
    this.setState(({ arrPayment }) => ({ arrPayment: unlessEmpty(arrPayment) }));
    void this.underOverlay(() => Promise.race(this.load()), 'page');
  }

  protected override onBack(): void {
    this.open('HomeScreen', { refreshing: true });
  }

  // --- Loading ---

  private refresh = (): Promise<unknown> => Promise.all(this.load(true));

  private load = (isPulled?: true): Promise<void>[] => [
    ...kinds.map((kind) => this.requestBills(kind, isPulled)),
    this.requestGetPayment(isPulled),
  ];

  private async requestBills(kind: BillKind, isPulled?: true): Promise<void> {
    const isNews = this.asks(kind);
    const ticked = this.ticked[kind];
    const rules = kind === 'invoices' ? refusalRules(this.state.invoices, isPulled) : refusedInSilence;
    const { outcome, bills, ...reply } = await fetchBills(kind, this.unit, this, rules);
    if (tellsList(outcome) && !isNews()) return;
    const pending = bills && pendingBills(kind, bills);
    if (pending && kind === 'invoices') this.noteDue(pending.filter(isChosenByItself).length);
    // Whoever has changed the ticks since then keeps them.
    if (pending)
      this.ticked[kind] = this.ticked[kind] === ticked ? pending.filter(isChosenByItself) : unchanged(this.ticked[kind], pending);
    const nothing = outcome.ok && kind === 'invoices' ? '0.00' : undefined;
    this.setState((state) => {
      const loaded = { ...state, [kind]: listAfter(outcome, bills, state[kind]) };
      return {
        ...loaded,
        arrInvoices: together(loaded),
        arrPending: { ...state.arrPending, [kind]: listAfter(outcome, pending, state.arrPending[kind]) },
        account_balance: reply.account_balance ?? state.account_balance ?? nothing,
        deposit_total: reply.floating_deposit ?? state.deposit_total ?? nothing,
        configBilling: reply.configuration ?? state.configBilling,
      };
    });
  }

  /** The home begins with what the phone keeps: what was paid here isn't due there any more. */
  private noteDue(invoice_count: number): void {
    const { unit_id } = this.unit;
    if (invoice_count < Number(keptData('dashboard', unit_id)?.invoice_count))
      changeKept('dashboard', unit_id, (kept) => ({ ...kept, invoice_count }));
  }

  private async requestGetPayment(isPulled?: true): Promise<void> {
    const isNews = this.asks('payments');
    const { outcome, payments } = await fetchPayments(this.unit, this, refusalRules(this.state.arrPayment, isPulled));
    if (tellsList(outcome) && !isNews()) return;
    this.setState(({ arrPayment }) => ({ arrPayment: listAfter(outcome, payments, arrPayment) }));
  }

  // --- One bill or payment ---

  private openInvoice = (item: InvoiceRecord): void => {
    if (!item.invoice_number) return;
    const { selectedIndex, pendingKind, account_balance, configBilling: config } = this.state;
    const isPendingTab = selectedIndex === tabs.pending;
    const title = isPendingTab ? 'Pending' : 'History';
    const route = isPendingTab && pendingKind === 'deposits' ? 'DepositDetailsScreen' : 'InvoiceDetailsScreen';
    this.open(route, { item, ...this.unit, title, account_balance, config });
  };

  private openPayment = (payment: PaymentTransactionRecord): void => {
    if (payment.reference_number) this.open('PaymentDetailsScreen', { item: [payment], ...this.unit });
  };

  // --- Paying ---

  private handleSelection = (chosen: InvoiceRecord[]): void => {
    this.ticked[this.state.pendingKind] = chosen;
    this.forceUpdate();
  };

  private pay = () =>
    this.oneAtATime(async () => {
      const { pendingKind } = this.state;
      const chosen = this.ticked[pendingKind];
      if (await resumePayment(this, chosen, this.unit)) return;
      const config = this.state.configBilling ?? (await findConfiguration(this, this.unit));
      const route = config && (await choosePaymentMethod(this, config));
      if (!route) return;
      // The bills may have loaded anew meanwhile.
      const bills = unchanged(chosen, asList(this.state.arrPending[pendingKind]));
      if (bills.length < chosen.length) {
        // Their own pages may know them better than the list does. The others stay ticked in the new one.
        void this.byItself(this.refresh);
        this.ticked[pendingKind] = bills;
        await this.tell('Alert', 'Some bills that you ticked have changed. They are left out of this payment.');
      }
      if (!isPayable(bills)) return;
      const { account_balance } = this.state;
      const { unit_id: drawing_plan_id, project_id } = this.unit;
      this.open(route, { bills, drawing_plan_id, project_id, account_balance, config });
    });

  // --- Drawing ---

  private handleIndexChange = (selectedIndex: number): void => {
    this.setState({ selectedIndex });
    // The payments begin unfiltered each time.
    if (selectedIndex === tabs.payment) this.setState({ strFilterAction: 'Latest' });
  };

  private count = (kind: BillKind): number => asList(this.state.arrPending[kind]).length;

  private renderFigures() {
    const { deposits, arrInvoices, account_balance, deposit_total } = this.state;
    // Without the deposits it would be too little.
    const due = account_balance != null && deposits !== 'failed' ? amountDue(asList(arrInvoices)) : undefined;
    return (
      <View style={styles.figures}>
        <Figure caption="Amount Due" amount={due} />
        <Figure caption="Account Balance" amount={account_balance} />
        <Figure caption="Deposit" amount={deposit_total} />
      </View>
    );
  }

  private renderPending() {
    const { pendingKind, arrPending } = this.state;
    return (
      <PendingBills
        kind={pendingKind}
        bills={arrPending[pendingKind]}
        chosen={this.ticked[pendingKind]}
        onChoose={this.handleSelection}
        onOpen={this.openInvoice}
        onRefresh={this.refresh}
      />
    );
  }

  private renderHistory() {
    const { selectedIndex, arrInvoices, arrPayment, strFilterActionInvoices, strFilterAction } = this.state;
    const common = { onFilter: () => this.setState({ bln_Filter: true }), onRefresh: this.refresh };
    return selectedIndex === tabs.invoices ? (
      <BillHistoryList
        key="invoices"
        records={arrInvoices}
        history={billHistory}
        choice={strFilterActionInvoices}
        rowOf={({ invoice_number, total, status }) => ({
          number: invoice_number ?? '',
          amount: total,
          colour: billColour(status),
        })}
        onOpen={this.openInvoice}
        {...common}
      />
    ) : (
      <BillHistoryList
        key="payment"
        records={arrPayment}
        history={paymentHistory}
        choice={strFilterAction}
        rowOf={({ reference_number, amount_paid, status }) => ({
          number: reference_number ?? '',
          amount: amount_paid,
          colour: paymentColour(status),
        })}
        onOpen={this.openPayment}
        {...common}
      />
    );
  }

  private renderFilter() {
    const { bln_Filter, selectedIndex, strFilterActionInvoices, strFilterAction } = this.state;
    if (!bln_Filter) return null;
    const ofBills = selectedIndex === tabs.invoices;
    return (
      <FilterSheet
        title="Sort Invoice"
        subtitle="Select to sort invoice listing."
        groups={(ofBills ? billHistory : paymentHistory).filters}
        chosen={ofBills ? strFilterActionInvoices : strFilterAction}
        onChoose={(choice) =>
          this.setState({
            bln_Filter: false,
            strFilterActionInvoices: ofBills ? choice : strFilterActionInvoices,
            strFilterAction: ofBills ? strFilterAction : choice,
          })
        }
        onClose={() => this.setState({ bln_Filter: false })}
      />
    );
  }

  private renderPayment() {
    const { selectedIndex, pendingKind } = this.state;
    if (selectedIndex !== tabs.pending || !this.count(pendingKind)) return undefined;
    const chosen = this.ticked[pendingKind];
    return (
      <View style={styles.payment}>
        <View style={styles.total}>
          <AppText kind="small" colour={colours.inkSoft}>
            Total Payment :
          </AppText>
          <AppText kind="title" snug>{`RM${totalOf(chosen)}`}</AppText>
        </View>
        <Button
          title={chosen.length > 1 ? `Payment (${chosen.length})` : 'Payment'}
          disabled={!isPayable(chosen)}
          onPress={this.pay}
          style={styles.pay}
        />
      </View>
    );
  }

  render() {
    const { selectedIndex, pendingKind, bln_Loading } = this.state;
    const pending = this.count('invoices') + this.count('deposits');
    return (
      <Page
        title="Billings"
        left="back"
        onLeft={this.back}
        right={{ label: 'Statement', onPress: () => this.open('ViewStatementScreen', { unit_id: this.unit.unit_id }) }}
        headerMore={this.renderFigures()}
        loading={bln_Loading}
        footer={this.renderPayment()}
        layers={this.renderFilter()}
      >
        <ListHead>
          <Tabs
            tabs={[withCount('Pending', pending), 'Invoices', 'Payment']}
            chosen={selectedIndex}
            onChoose={this.handleIndexChange}
          />
          {selectedIndex === tabs.pending ? (
            <Tabs
              tabs={[withCount('Invoices ', this.count('invoices')), withCount('Deposit ', this.count('deposits'))]}
              chosen={pendingKind === 'invoices' ? 0 : 1}
              onChoose={(index) => this.setState({ pendingKind: index ? 'deposits' : 'invoices' })}
            />
          ) : null}
        </ListHead>
        {selectedIndex === tabs.pending ? this.renderPending() : this.renderHistory()}
      </Page>
    );
  }
}

/** Those of the chosen unit when not given, whatever is chosen later. */
function billedUnit({ unit_id, project_id }: Partial<Params>): BilledUnit {
  const { UNIT_ID, PROJECT_ID } = factsOf(unit_id, project_id);
  return { unit_id: unit_id ?? UNIT_ID, project_id: project_id ?? PROJECT_ID };
}

/** Deposits join the invoices as soon as they are there. */
const together = ({ invoices, deposits }: Pick<Billing, 'invoices' | 'deposits'>): Loaded<InvoiceRecord> =>
  Array.isArray(invoices) && Array.isArray(deposits) ? eachOnce([...invoices, ...deposits], numberOf) : invoices;

const withCount = (label: string, count: number): string => (count ? `${label}(${count})` : label);

/** An amount that isn't known doesn't look like nothing. */
function Figure({ caption, amount }: { caption: string; amount?: Amount }) {
  return (
    <View accessible style={styles.figure}>
      <AppText kind="tiny" snug centred colour={colours.white}>
        {caption}
      </AppText>
      <AppText kind="label" snug bold centred colour={colours.white} numberOfLines={1} adjustsFontSizeToFit>
        {amount == null ? '–' : `RM ${amount}`}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  figures: { flexDirection: 'row', gap: space.s, paddingHorizontal: space.m, paddingBottom: space.m },
  // Whoever listens hears first what it is.
  figure: {
    flex: 1,
    flexDirection: 'column-reverse',
    gap: 2,
    paddingVertical: space.s,
    borderRadius: 10,
    backgroundColor: 'rgba(9, 22, 32, 0.18)',
  },
  payment: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.m },
  // With large texts the button breaks its line, never the amount.
  total: { flexShrink: 0 },
  pay: { flexShrink: 1 },
});
