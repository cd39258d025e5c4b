import { LabelValue } from '@/kit';
import { asList } from '@/core/records';
import type { BillingConfiguration } from './records';

/** The account to pay into, where the unit's configuration speaks of one. */
export function BankAccountRows({ config }: { config?: BillingConfiguration }) {
  if (!config?.bank_accounts) return null;
  const [account] = asList(config.bank_accounts);
  return (
    <>
      <LabelValue label="Bank Account Name" value={account?.account_name || 'N/A'} />
      <LabelValue label="Bank" value={account?.bank_name || 'N/A'} />
      <LabelValue selectable label="Bank Account Number" value={account?.account_number || 'N/A'} />
    </>
  );
}
