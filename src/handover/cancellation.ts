import { dialogsHere } from '@/core/dialogs';
import { Global } from '@/core/Global';
import { toLowerCase, trimText } from '@/core/helpers/text';
import { asList, sameId, type AppointmentRecord, type Id } from '@/core/records';
import type { Screen } from '@/core/Screen';
import { fetchData } from '@/core/unit/data';
import { getLanguage } from '@/core/getLanguage';

export const cancelTitle = 'Cancel Appointment';

export const confirmCancellation = (): Promise<boolean> =>
  dialogsHere().askYesNo({ title: cancelTitle, message: 'Are you sure you want to cancel your appointment?' });

/** Cancels an appointment, of whatever kind it is, and goes home. True when the server has done so. */
export async function requestCancelAppointment(screen: Screen, appointment_id: Id, typed: string): Promise<boolean> {
  const reason = trimText(typed);
  if (!reason) {
    screen.alertDialog('Alert', 'Please do not leave the reason empty.', 'OK');
    return false;
  }
  const send = () =>
    screen.call({
      path: Global.CENCEL_APPOINTMENT,
      fields: { project_id: Global.PROJECT_ID, appointment_id, reason },
      os: false,
      information: false,
      report: 'fields',
      rules: { versions: 'always' },
      overlay: 'show',
    });
  const hasArrived = async () => {
    const outcome = await fetchData('dashboard', Global.UNIT_ID, { screen, overlay: 'show' });
    const isThis = ({ id, status }: AppointmentRecord) => sameId(id, appointment_id) && toLowerCase(status) === 'cancelled';
    return outcome.ok ? asList(outcome.data?.appointment).some(isThis) : undefined;
  };
  return screen.sendOnce({ what: `cancel appointment ${appointment_id}`, entry: {}, send, hasArrived });
}

export async function tellCancelled(screen: Screen): Promise<void> {
  await screen.tell('Appointment Cancelled', 'Appointment has been cancelled.', getLanguage('OK'));
  screen.open('HomeScreen', { refreshing: true });
}
