import { keptNames, readForm } from '@/core/keptForms';
import type { Id } from '@/core/records';
import type { Screen } from '@/core/Screen';
import type { BilledUnit } from './fetchBills';
import { lookAtBills } from './lookAtBills';
import { numberOf, type InvoiceRecord } from './records';
import { holds } from './tickedBills';

/** A payment that is open at the gateway. */
export interface OpenPayment {
  /** Its page there. */
  address: string;
  /** What is paid there, in ringgit. */
  amount: string;
  bills: InvoiceRecord[];
}

/** The name under which an open payment of a unit is kept. Another one of other bills stands beside it. */
export const openPaymentName = (unit_id?: Id, bills: InvoiceRecord[] = []): string =>
  `payment of ${unit_id}: ${bills.map(numberOf).join()}`;

/**
 * For a press on "Payment". The phone may have closed the app while its owner approved a payment in the bank's: whoever
 * wants to pay one of its bills is asked, comes back to its page, and begins no second one. True when the press ends there.
 */
export async function resumePayment(screen: Screen, bills: InvoiceRecord[], unit: BilledUnit, prev_title?: string) {
  // The last one first: whoever begins it anew has thought of those of the same bills before.
  let unasked = bills;
  for (const name of keptNames(openPaymentName(unit.unit_id)).reverse()) {
    const begun = (await readForm<OpenPayment>(name))?.entered;
    if (!begun?.bills.some((bill) => holds(unasked, bill))) continue;
    const found = await screen.readFirst((press) => lookAtBills(begun.bills, unit, press));
    if (!found) return true;
    if (!found.areUnchanged) continue;
    const { amount, bills: paid } = begun;
    const doubt = `We don't know if your payment of RM\u00a0${amount} for ${paid.length} invoice(s) went through.`;
    const message = `${doubt} If you start a new one, you may pay twice.\n\nGo back to that payment? NO starts a new one.`;
    if (await screen.askYesNo({ message })) {
      screen.open('BillingGatewayScreen', { ...begun, drawing_plan_id: unit.unit_id, prev_title });
      return true;
    }
    unasked = unasked.filter((bill) => !holds(paid, bill));
  }
  return false;
}
