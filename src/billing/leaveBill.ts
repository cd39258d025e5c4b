import type { Screen } from '@/core/Screen';
import type { BilledUnit } from './fetchBills';

type Opener = Pick<Screen, 'open'>;

/** The way back from a bill or a payment: to the inbox where it began there (`prev_title`), and else to the unit's bills. */
export function leaveBill(screen: Opener, prev_title?: string, refreshing?: boolean): void {
  if (prev_title) screen.open('InboxScreen');
  else screen.open('BillingManagementScreen', { refreshing });
}

/** Leads from what was paid or called off to the unit's bills, which load anew. From the inbox there are none to go back to. */
export const openFreshBills = (screen: Opener, unit: BilledUnit, prev_title?: string): void =>
  screen.open('BillingManagementScreen', { refreshing: true, ...unit }, prev_title ? 'HomeScreen' : undefined);
