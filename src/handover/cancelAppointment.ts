import { Global } from '@/core/Global';
import { toLowerCase, trimText } from '@/core/helpers/text';
import { asList, sameId, type AppointmentRecord, type Id } from '@/core/records';
import type { Screen } from '@/core/Screen';
import type { UnitFacts } from '@/core/unit/chosen';
import { fetchData } from '@/core/unit/data';
import { getLanguage } from '@/core/getLanguage';

export const cancelTitle = 'Cancel Appointment';

export const confirmCancellation = (screen: Screen): Promise<boolean> =>
  screen.askYesNo({ title: cancelTitle, message: 'Are you sure you want to cancel your appointment?' });

/** Cancels an appointment of a unit, of whatever kind it is. True when the server has done so. */
export async function requestCancelAppointment(
  screen: Screen,
  { UNIT_ID, PROJECT_ID: project_id }: UnitFacts,
  appointment_id: Id,
  typed: string,
): Promise<boolean> {
  const reason = trimText(typed);
  if (!reason) {
    screen.alertDialog('Alert', 'Please do not leave the reason empty.', 'OK');
    return false;
  }
  const send = () =>
    screen.call({
      path: Global.CENCEL_APPOINTMENT,
      fields: { project_id, appointment_id, reason },
      os: false,
      information: false,
      report: 'fields',
      rules: { versions: 'always' },
      overlay: 'show',
    });
  const hasArrived = async () => {
    const outcome = await fetchData('dashboard', UNIT_ID, { screen, rules: { refusal: 'empty' }, overlay: 'show' });
    const isThis = ({ id, status }: AppointmentRecord) => sameId(id, appointment_id) && toLowerCase(status) === 'cancelled';
    return outcome.ok ? asList(outcome.data?.appointment).some(isThis) : undefined;
  };
  return screen.sendOnce({ what: `cancel appointment ${appointment_id}`, entry: {}, send, hasArrived });
}

export async function tellCancelled(screen: Screen): Promise<void> {
  await screen.tell('Appointment Cancelled', 'Appointment has been cancelled.', getLanguage('OK'));
  screen.open('HomeScreen', { refreshing: true });
}
