import { asList } from '@/core/records';
import type { CallingScreen } from '@/core/server/call';
import { tellRefusal } from '@/core/server/failures';
import { policies } from '@/core/server/policies';
import { fetchBills, refusedInSilence, type BilledUnit } from './fetchBills';
import type { Amount, InvoiceRecord } from './records';
import { unchanged } from './unchangedBills';

export interface Standing {
  /** All of them stand as the owner saw them. */
  areUnchanged: boolean;
  /** The account's, where the server tells it. */
  balance?: Amount;
}

/** How bills stand with the server. Nothing when it doesn't tell. */
export async function lookAtBills(
  bills: InvoiceRecord[],
  unit: BilledUnit,
  screen: CallingScreen,
  quiet?: true,
): Promise<Standing | undefined> {
  const found: InvoiceRecord[] = [];
  let balance: Amount | undefined;
  let refusal: string | undefined;
  for (const kind of ['invoices', 'deposits'] as const) {
    const rules = quiet ? policies.background : refusedInSilence;
    const { outcome, bills: listed, account_balance } = await fetchBills(kind, unit, screen, rules);
    if (!outcome.ok && outcome.why !== 'refused') return undefined;
    // They stand in one list. That the other one is refused, as some servers do with an empty one, says nothing of them.
    if (!outcome.ok && kind === (bills[0]?.type === 'deposit' ? 'deposits' : 'invoices')) refusal = outcome.message;
    found.push(...asList(listed));
    balance = account_balance ?? balance;
    if (unchanged(bills, found).length === bills.length) return { areUnchanged: true, balance };
  }
  if (refusal === undefined) return { areUnchanged: false, balance };
  if (!quiet) tellRefusal(screen, refusal);
  return undefined;
}
