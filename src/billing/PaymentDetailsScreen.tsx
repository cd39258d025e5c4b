import { Global } from '@/core/Global';
import { showDate } from '@/core/helpers/dates';
import { AllDisplayed, AppText, Button, Card, LabelValue, Page, ReasonCard, StatusBand } from '@/kit';
import { asList, findAgain, type Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { fateOf } from '@/core/server/call';
import { words } from '@/core/helpers/text';
import { billing, fetchPayment, fetchPayments } from './fetchBills';
import { DocumentPreview } from './DocumentPreview';
import { leaveBill, openFreshBills } from './leaveBill';
import type { PaymentTransactionRecord } from './records';
import { paymentBand } from './billStatuses';

interface Params {
  /** The first one shows. */
  item: PaymentTransactionRecord[];
  /** Empty until there is one. Whoever opens it from the list knows the payment alone. */
  receipt_pdf: string;
  unit_id: Id;
  project_id: Id;
  /** "Inbox" when a message led here. */
  prev_title: string;
}

interface State extends ScreenState {
  /** The reason for the cancellation is asked for. */
  blnCancelModal: boolean;
  /** The receipt couldn't be found out. */
  hasFailed?: boolean;
}

/** One payment: how it stands, its receipt, and the way to cancel it while it is under review. */
export class PaymentDetailsScreen extends Screen<Params, State> {
  static override sameFor = ({ item }: Partial<Params>) => asList(item)[0]?.reference_number;
  protected pageName = 'Payment Details';
  state: State = { blnCancelModal: false };

  private get payment(): Partial<PaymentTransactionRecord> {
    return asList(this.params.item)[0] ?? {};
  }

  private get unit() {
    const { unit_id = '', project_id = '' } = this.params;
    return { unit_id, project_id };
  }

  protected override onMount(): void {
    if (this.params.receipt_pdf === undefined) void this.requestViewPayment();
  }

  private requestViewPayment = async (): Promise<void> => {
    this.setState({ hasFailed: false });
    const found = await fetchPayment(this.payment.reference_number, this.unit, this);
    if (this.gone) return;
    if (found) this.props.navigation.setParams({ item: found.item, receipt_pdf: found.receipt_pdf });
    else this.setState({ hasFailed: true });
  };

  /** Without its answer, too, the payment may be cancelled. */
  private hasTried = false;

  protected override onBack(): void {
    leaveBill(this, this.params.prev_title, this.hasTried);
  }

  private requestCancelPayment = (remarks: string) =>
    this.oneAtATime(async () => {
      if (!remarks) return this.alertDialog('Alert', 'Please provide a cancellation reason.', 'OK');
      const { reference_number } = this.payment;
      if (!reference_number) return;
      const { unit } = this;
      this.hasTried = true;
      const fields = { drawing_plan_id: unit.unit_id, reference_number, remarks };
      const outcome = await this.call({ path: Global.BILLINGS_CANCELPAYMENT, ...billing, fields, overlay: 'show' });
      if (fateOf(outcome) === 'refused') void this.byItself(this.renew);
      if (!outcome.ok) return;
      this.setState({ blnCancelModal: false });
      await this.tell('Success ', 'Your payment has been successfully cancelled.', 'OK');
      openFreshBills(this, unit, this.params.prev_title);
    });

  /** Somebody else may have cancelled it, or the office has looked at it: the page shows how it stands, or closes if it is gone. */
  private renew = async (): Promise<void> => {
    const { payments } = await fetchPayments(this.unit, this);
    const isThis = ({ reference_number }: PaymentTransactionRecord) => reference_number === this.payment.reference_number;
    if (findAgain(isThis, payments) === 'gone') this.onBack();
    else await this.byItself(this.requestViewPayment);
  };

  private viewReceipt = (): void =>
    this.open('ViewInvoiceScreen', { pdfLink: this.params.receipt_pdf, reference_num: this.payment.reference_number });

  render() {
    const { status, reference_number, amount_paid, payment_date, created_at, payment_method, description, reason } = this.payment;
    const { receipt_pdf } = this.params;
    const { blnCancelModal, bln_Loading } = this.state;
    const isUnderReview = status === 'Under Review';
    const paidOn = showDate(payment_date, 'DD MMM YYYY hh:mm A') || showDate(created_at, 'DD MMM YYYY, hh:mm A');
    return (
      <Page
        title="Payment Details"
        left="back"
        onLeft={this.back}
        loading={bln_Loading}
        scroll
        footer={
          isUnderReview ? (
            <Button kind="danger" title="Cancel Payment" onPress={() => this.setState({ blnCancelModal: true })} />
          ) : undefined
        }
        layers={
          blnCancelModal && isUnderReview ? (
            <ReasonCard
              title="Cancel Payment"
              text="Fill in reason to cancel this payment (optional)"
              placeholder="Enter cancellation reason..."
              submit="Submit"
              onSubmit={(text) => void this.requestCancelPayment(text)}
              onClose={() => this.setState({ blnCancelModal: false })}
            />
          ) : null
        }
      >
        <StatusBand icon="bill" status={status} colour={paymentBand(status)} />
        <Card>
          {reference_number ? <AppText bold>{`#${reference_number}`}</AppText> : null}
          <AppText kind="title">{`RM ${amount_paid ?? ''}`}</AppText>
          <LabelValue label="Payment(s)" value={countPaid(description)} />
          <LabelValue label="Paid On" value={paidOn} />
          <LabelValue label="Payment Method" value={payment_method} />
          {reason ? (
            <LabelValue label={status === 'Rejected' ? 'Rejection Remarks' : 'Cancellation Remarks'} value={reason} />
          ) : null}
        </Card>
        {isUnderReview ? null : (
          <DocumentPreview
            heading="Receipt"
            address={receipt_pdf}
            failed={this.state.hasFailed}
            onRetry={this.requestViewPayment}
            onPress={this.viewReceipt}
          />
        )}
        {!isUnderReview && receipt_pdf ? <AllDisplayed /> : null}
      </Page>
    );
  }
}

/** How many bills a payment was for, by its description: a label, one colon and their numbers. */
export function countPaid(description?: string): number | undefined {
  const [, numbers, more] = words(description).split(':');
  return numbers === undefined || more !== undefined ? undefined : numbers.split(',').length;
}
