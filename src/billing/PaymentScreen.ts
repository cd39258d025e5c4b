import { EarlyLook } from '@/core/EarlyLook';
import { Global } from '@/core/Global';
import { asList, type Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import type { Fields } from '@/core/server/request';
import { readAmount, totalOf } from './amounts';
import { leaveBill, openFreshBills } from './leaveBill';
import { onePaymentAtATime } from './onePaymentAtATime';
import { numberOf, type Amount, type BillingConfiguration, type InvoiceRecord } from './records';
import { billing } from './fetchBills';
import { lookAtBills, type Standing } from './lookAtBills';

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
  static override sameFor = ({ drawing_plan_id, bills }: Partial<PaymentParams>) =>
    bills && [drawing_plan_id, ...bills.map(numberOf)].join();
  protected pageName = 'Billing Payment';
  /** A payment went out. Without its answer, too, the bills may be paid. */
  private hasTried = false;
  private early = new EarlyLook(this, () => lookAtBills(this.bills, this.unit, this, true), 10_000);

  /** For a page that needs nothing more for its first payment: the server tells meanwhile how the bills stand. */
  protected lookEarly(): void {
    if (!this.hasTried) this.early.begin();
  }

  private get bills(): InvoiceRecord[] {
    return asList(this.params.bills);
  }

  protected get payment() {
    return paymentOf(this.bills);
  }

  protected override onBack(): void {
    leaveBill(this, this.params.prev_title, this.hasTried);
  }

  private get unit() {
    const { drawing_plan_id: unit_id = '', project_id = '' } = this.params;
    return { project_id, unit_id };
  }

  protected openBills = (): void => openFreshBills(this, this.unit, this.params.prev_title);

  /**
   * Sends the payment of the bills after a look at how they stand: nothing is paid twice. Nothing comes back when it
   * wasn't sent or not taken, which the owner knows by then.
   */
  protected makePayment(payment_type: string, more: Fields, form?: 'multipart'): Promise<{ data?: unknown } | undefined> {
    return onePaymentAtATime(this, async () => {
      if (!(await this.isStillOwed(more.account_balance === true))) return undefined;
      this.hasTried = true;
      const { total_amount, invoice_number } = this.payment;
      const fields = { drawing_plan_id: this.params.drawing_plan_id, payment_type, total_amount, invoice_number, ...more };
      const outcome = await this.call({ path: Global.BILLINGS_MAKEPAYMENT, ...billing, fields, form, overlay: 'show' });
      return outcome.ok ? { data: outcome.data } : undefined;
    });
  }

  /**
   * Whether the server's bills, and the balance that is used, are those that the page shows: bills may have been paid
   * without an answer, by a joint owner, or called off. If not, the hub shows how they stand. Where that can't be found
   * out nothing is paid.
   */
  private async isStillOwed(byBalance: boolean): Promise<boolean> {
    const { account_balance } = this.params;
    const isSame = ({ balance = account_balance }: Standing) => !byBalance || readAmount(balance) === readAmount(account_balance);
    // Until it goes out the payment can be called off.
    const found = await this.readFirst(async (press) => {
      // Whoever typed on during the first try has had the server asked before it went out.
      const early = this.hasTried ? undefined : await this.early.take();
      return early?.areUnchanged && isSame(early) ? early : lookAtBills(this.bills, this.unit, press);
    });
    if (!found) return false;
    if (found.areUnchanged && isSame(found)) return true;
    const what = found.areUnchanged ? 'account balance has' : 'bills have';
    await this.tell('Alert', `Your ${what} changed in the meantime. Please look at your bills before you pay.`);
    this.openBills();
    return false;
  }
}

/** What a payment says of its bills; `project` lists who issued them, each once. */
export const paymentOf = (bills: InvoiceRecord[]) => ({
  invoice_number: bills.map(numberOf),
  total_amount: totalOf(bills),
  count: bills.length,
  project: [...new Set(bills.map(({ bill }) => bill?.project ?? ''))].filter(Boolean),
});
