import { Global } from '@/core/Global';
import { asList, type Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import type { Fields } from '@/core/server/request';
import { areUnchanged, paymentOf } from './bills';
import { billing, fetchBills } from './requests';
import { payOnce, triedPayments } from './paying';
import type { Amount, BillingConfiguration, InvoiceRecord } from './records';

export interface PaymentParams {
  /** The unit. */
  drawing_plan_id: Id;
  project_id: Id;
  /** What is paid. */
  bills: InvoiceRecord[];
  account_balance?: Amount;
  config?: BillingConfiguration;
  /** The `type` of a bill that is paid by itself from its details. */
  type?: string;
  /** "Inbox" when the road began there. */
  prev_title?: string;
}

/** What the two screens share on which bills are paid: the way back, and sending the payment. */
export abstract class PaymentScreen<State extends ScreenState = ScreenState> extends Screen<PaymentParams, State> {
  protected pageName = 'Billing Payment';

  private get bills(): InvoiceRecord[] {
    return asList(this.params.bills);
  }

  protected get payment() {
    return paymentOf(this.bills);
  }

  protected override onBack(): void {
    this.open(this.params.prev_title === 'Inbox' ? 'InboxScreen' : 'BillingManagementScreen');
  }

  private get unit() {
    const { drawing_plan_id: unit_id = '', project_id = '' } = this.params;
    return { project_id, unit_id };
  }

  /** Back to the unit's bills, which load anew. Whoever has another screen in front by now stays there. */
  protected openBills = (): void => {
    if (this.props.navigation.isFocused()) this.open('BillingManagementScreen', { refreshing: true, ...this.unit });
  };

  /** Sends the payment of the bills. Nothing comes back when it wasn't sent or not taken, which the owner knows by then. */
  protected async makePayment(payment_type: string, more: Fields, form?: 'multipart'): Promise<{ data?: unknown } | undefined> {
    if (triedPayments() && !(await this.areStillOwed())) return undefined;
    const { total_amount, invoice_number } = this.payment;
    const fields = { drawing_plan_id: this.params.drawing_plan_id, payment_type, total_amount, invoice_number, ...more };
    const path = Global.BILLINGS_MAKEPAYMENT;
    const outcome = await payOnce(() => this.call({ path, ...billing, fields, form, overlay: 'show' }));
    if (!outcome) this.alertDialog('Alert', 'Your last payment is still being sent. Please wait for its answer.');
    return outcome?.ok ? { data: outcome.data } : undefined;
  }

  /** Loads the bills anew. If they have changed since the owner chose them, the hub shows how they stand. */
  private async areStillOwed(): Promise<boolean> {
    const { unit } = this;
    const endOverlay = this.showOverlay();
    const [invoices, deposits] = await Promise.all([fetchBills('invoices', unit, this), fetchBills('deposits', unit, this)]);
    endOverlay();
    if (this.gone || !invoices || !deposits) return false;
    if (areUnchanged(this.bills, [...(invoices.bills ?? []), ...(deposits.bills ?? [])])) return true;
    await this.tell('Alert', 'Your bills have changed in the meantime. Please look at them before you pay.');
    this.openBills();
    return false;
  }
}
