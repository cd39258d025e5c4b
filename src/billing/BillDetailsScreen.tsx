import { StyleSheet, View } from 'react-native';
import { showDate } from '@/core/helpers/dates';
import { trimText } from '@/core/helpers/text';
import {
  AllDisplayed,
  AppText,
  brandColours,
  Button,
  ButtonRow,
  Card,
  colours,
  Heading,
  Icon,
  LabelValue,
  Page,
  space,
  StatusBand,
  Touchable,
} from '@/kit';
import type { Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { BankAccountRows } from './BankAccountRows';
import { fetchInvoice, openPaymentDetails } from './fetchBills';
import { choosePaymentMethod, findConfiguration } from './choosePaymentMethod';
import { DocumentPreview } from './DocumentPreview';
import type { Amount, BillingConfiguration, InvoiceRecord, BillKind } from './records';
import { pendingSelection, holds, isChosenByItself, toggle } from './tickedBills';
import { isPending } from './billSorting';
import { billBand } from './billStatuses';
import { dueLabel } from './dueLabel';
import { isPayable } from './amounts';
import { leaveBill } from './leaveBill';
import { resumePayment } from './resumePayment';
import { unchanged } from './unchangedBills';

interface Params {
  item: InvoiceRecord;
  /** Pending: the bill can be paid together with the others that are ticked. */
  title: 'Pending' | 'History';
  unit_id: Id;
  project_id: Id;
  /** Whoever opens it from a list knows the bill alone. */
  invoice_pdf: string;
  account_balance: Amount;
  /** Missing where the opener doesn't know it. */
  config?: BillingConfiguration;
  /** "Inbox" when a message led here. */
  prev_title: string;
}

interface State extends ScreenState {
  /** The document couldn't be found out. */
  hasFailed?: boolean;
}

/** One bill with its document: what it is for, and the ways to pay it. Invoices and deposits differ in little. */
export abstract class BillDetailsScreen extends Screen<Params, State> {
  static override sameFor = ({ item }: Partial<Params>) => item?.invoice_number;
  protected abstract readonly kind: BillKind;
  protected pageName = `Invoice Details : ${this.params.title ?? ''}`;
  state: State = {};
  /** As the list has it that it was opened from. */
  private readonly listed = this.bill;

  private get bill(): InvoiceRecord {
    return this.params.item ?? { invoice_number: '' };
  }

  /** It can be paid with others. Whoever came from a list that was out of date learns here that it is paid. */
  private get isPending(): boolean {
    return (this.kind === 'deposits' || this.params.title === 'Pending') && isPending[this.kind](this.bill);
  }

  private get unit() {
    const { project_id = '', unit_id = '' } = this.params;
    return { project_id, unit_id };
  }

  protected override onMount(): void {
    if (this.params.invoice_pdf === undefined) void this.requestViewInvoice();
  }

  private requestViewInvoice = async (): Promise<void> => {
    this.setState({ hasFailed: false });
    const found = await fetchInvoice(this.bill.invoice_number, this.unit, this);
    if (this.gone) return;
    if (found) this.props.navigation.setParams({ item: found.item, invoice_pdf: found.invoice_pdf });
    else this.setState({ hasFailed: true });
  };

  protected override onBack(): void {
    leaveBill(this, this.params.prev_title, !unchanged([this.listed], [this.bill]).length);
  }

  /** The unit's bills for the next payment. */
  private get ticked(): InvoiceRecord[] {
    return pendingSelection(this.params.unit_id)[this.kind];
  }

  private set ticked(bills: InvoiceRecord[]) {
    pendingSelection(this.params.unit_id)[this.kind] = bills;
  }

  /** Adds the bill to the next payment, or takes it out. */
  private handleAction = (): void => {
    this.ticked = toggle(this.ticked, this.bill);
    this.open('BillingManagementScreen');
  };

  /** What is paid from here: the ticked bills, of which this one becomes part, or this one by itself. */
  private billsToPay(): InvoiceRecord[] {
    const { ticked } = this;
    if (!this.isPending || !ticked.length) return [this.bill];
    return holds(ticked, this.bill) ? ticked : [...ticked, this.bill];
  }

  private pay = () =>
    this.oneAtATime(async () => {
      const { account_balance, prev_title } = this.params;
      // Those of the press: the hub behind may load others meanwhile.
      const bills = this.billsToPay();
      if (await resumePayment(this, bills, this.unit, prev_title)) return;
      const config = this.params.config ?? (await findConfiguration(this, this.unit));
      const route = config && (await choosePaymentMethod(this, config));
      if (!route) return;
      if (this.isPending && this.ticked.length && !holds(this.ticked, this.bill)) this.ticked = [...this.ticked, this.bill];
      const { project_id, unit_id: drawing_plan_id } = this.unit;
      const type = this.isPending ? undefined : this.bill.type;
      this.open(route, { bills, project_id, drawing_plan_id, account_balance, config, type, prev_title });
    });

  private requestViewPayment = () =>
    this.oneAtATime(() => openPaymentDetails(this.bill.reference_number, this.unit, this, this.params.prev_title));

  private viewDocument = (): void =>
    this.open('ViewInvoiceScreen', { pdfLink: this.params.invoice_pdf, reference_num: this.bill.invoice_number });

  private renderBottomButton() {
    const { ticked } = this;
    const title = this.isPending && ticked.length ? `Payment (${ticked.length})` : 'Payment';
    const payment = <Button title={title} disabled={!isPayable(this.billsToPay())} onPress={this.pay} />;
    if (!this.isPending) return ['Unpaid', 'Overdue'].includes(this.bill.status ?? '') ? payment : undefined;
    const isChosen = holds(ticked, this.bill);
    return (
      <ButtonRow>
        <Button
          kind={isChosen ? 'danger' : 'secondary'}
          icon={isChosen ? 'minus' : 'add'}
          title={isChosen ? 'Remove Bill' : 'Add Bill'}
          onPress={this.handleAction}
        />
        {payment}
      </ButtonRow>
    );
  }

  private renderReceipt() {
    const { reference_number } = this.bill;
    if (this.kind === 'deposits' || !reference_number) return null;
    const { accent } = brandColours();
    return (
      <Touchable hasText onPress={this.requestViewPayment} style={styles.line}>
        <AppText colour={accent}>
          {'Paid under receipt\u00a0'}
          <AppText bold colour={accent}>{`#${reference_number}`}</AppText>
        </AppText>
        <Icon name="right" size={18} colour={accent} />
      </Touchable>
    );
  }

  render() {
    const { invoice_number, status, total, description, invoice_date, due_date, bill, remarks } = this.bill;
    const { invoice_pdf, config } = this.params;
    const due = this.isPending && dueLabel(due_date);
    return (
      <Page
        title="Invoice Details"
        left="back"
        onLeft={this.back}
        loading={this.state.bln_Loading}
        scroll
        footer={this.renderBottomButton()}
      >
        {this.isPending && isChosenByItself(this.bill) ? null : (
          <StatusBand icon="bill" status={status} colour={billBand(status)} />
        )}
        <Card>
          <View style={styles.head}>
            <AppText bold style={styles.number}>
              {invoice_number ? `#${invoice_number}` : ''}
            </AppText>
            {due ? (
              <View style={styles.line}>
                <Icon name="clock" size={16} colour={colours.dangerText} />
                <AppText kind="label" colour={colours.dangerText}>
                  {due}
                </AppText>
              </View>
            ) : null}
          </View>
          <AppText kind="title">{`RM ${total ?? ''}`}</AppText>
          <AppText colour={colours.inkSoft}>{description}</AppText>
          {this.renderReceipt()}
        </Card>
        <Card>
          <Heading>Invoice Details</Heading>
          <LabelValue label="Issued On" value={showDate(invoice_date, 'D MMM YYYY')} />
          <LabelValue label="Issued By" value={bill?.project} />
          <BankAccountRows config={config} />
          <LabelValue label="Remarks" value={trimText(remarks) ? remarks : 'No Remarks'} />
        </Card>
        <DocumentPreview
          heading="Invoice"
          address={invoice_pdf}
          failed={this.state.hasFailed}
          onRetry={this.requestViewInvoice}
          onPress={this.viewDocument}
        />
        <AllDisplayed />
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.xs },
  number: { flexGrow: 1 },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
});
