import type { Dialogs } from '@/core/dialogs';
import type { Screen } from '@/core/Screen';
import { BottomSheet, ListRow } from '@/kit';
import { fetchBills, type BilledUnit } from './fetchBills';
import type { BillingConfiguration } from './records';

type PaymentRoute = 'BillingPaymentScreen' | 'ManualPaymentScreen';

/** For a press that doesn't know yet how the unit pays: the server tells with its bills. Nothing when it couldn't be asked. */
export async function findConfiguration(screen: Screen, unit: BilledUnit): Promise<BillingConfiguration | undefined> {
  const { outcome, configuration = {} } = await screen.readFirst((press) => fetchBills('invoices', unit, press));
  return outcome.ok ? configuration : undefined;
}

/** How bills are paid: the screen for it, which the owner chooses where there are two. Nothing when there is none, which is said. */
export async function choosePaymentMethod(
  screen: Pick<Dialogs, 'askBy' | 'tell'>,
  config: BillingConfiguration,
): Promise<PaymentRoute | undefined> {
  const { online_payment, manual_payment } = config;
  if (online_payment === 1 && manual_payment === 1) return askForMethod(screen);
  if (online_payment === 1 && manual_payment === 0) return 'BillingPaymentScreen';
  if (online_payment === 0 && manual_payment === 1) return 'ManualPaymentScreen';
  await screen.tell('Alert', 'No payment method available', 'OK');
  return undefined;
}

const title = 'Select Payment Method';

const askForMethod = ({ askBy }: Pick<Dialogs, 'askBy'>) =>
  askBy<PaymentRoute>(title, (answer) => (
    <BottomSheet title={title} subtitle="Please select one to proceed." onClose={() => answer()}>
      <ListRow icon="card" title="Online Payment" onPress={() => answer('BillingPaymentScreen')} />
      <ListRow icon="upload" title="Manual Payment" onPress={() => answer('ManualPaymentScreen')} />
    </BottomSheet>
  ));
