import { alertDialog, askYesNo, tell } from '@/core/dialogs/alerts';
import { Global } from '@/core/Global';
import { trimText } from '@/core/helpers/text';
import type { Id } from '@/core/records';
import type { Screen } from '@/core/Screen';
import { getLanguage } from '@/strings/getLanguage';

export const cancelTitle = 'Cancel Appointment';

export const confirmCancellation = (): Promise<boolean> =>
  askYesNo({ title: cancelTitle, message: 'Are you sure you want to cancel your appointment?' });

/** Cancels an appointment, of whatever kind it is, and goes home. True when the server has done so. */
export async function requestCancelAppointment(screen: Screen, appointment_id: Id, typed: string): Promise<boolean> {
  const reason = trimText(typed);
  if (!reason) {
    alertDialog('Alert', 'Please do not leave the reason empty.', 'OK');
    return false;
  }
  const outcome = await screen.call({
    path: Global.CENCEL_APPOINTMENT,
    fields: { project_id: Global.PROJECT_ID, appointment_id, reason },
    os: false,
    information: false,
    report: 'fields',
    rules: { versions: 'always' },
    overlay: 'show',
  });
  return outcome.ok;
}

export async function tellCancelled(screen: Screen): Promise<void> {
  await tell('Appointment Cancelled', 'Appointment has been cancelled.', getLanguage('OK'));
  screen.open('HomeScreen', { refreshing: true });
}
