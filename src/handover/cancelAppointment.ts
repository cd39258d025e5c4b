import { Global } from '@/core/Global';
import { trimText } from '@/core/helpers/text';
import { asList, sameId, type AccessItemTransaction, type AppointmentRecord, type Id } from '@/core/records';
import type { Screen } from '@/core/Screen';
import { fateOf } from '@/core/server/call';
import type { UnitFacts } from '@/core/unit/chosen';
import { changeKept } from '@/core/unit/data';
import { getLanguage } from '@/core/getLanguage';

/** The cancellation of an appointment. Who may cancel, the server says; whoever sees one is offered to. */

export const cancelTitle = 'Cancel Appointment';

export const confirmCancellation = (screen: Screen): Promise<boolean> =>
  screen.askYesNo({ title: cancelTitle, message: 'Are you sure you want to cancel your appointment?' });

/**
 * Cancels an appointment of a unit, of whatever kind it is. True when the server has done so. When it refuses, a joint
 * owner may have been quicker: `onRefusal` loads anew what shows of the appointment.
 */
export async function requestCancelAppointment(
  screen: Screen,
  { UNIT_ID, PROJECT_ID: project_id }: UnitFacts,
  appointment_id: Id,
  typed: string,
  onRefusal: () => unknown,
): Promise<boolean> {
  const reason = trimText(typed);
  if (!reason) {
    screen.alertDialog('Alert', 'Please do not leave the reason empty.', 'OK');
    return false;
  }
  const outcome = await screen.call({
    path: Global.CENCEL_APPOINTMENT,
    fields: { project_id, appointment_id, reason },
    os: false,
    information: false,
    report: 'fields',
    rules: { versions: 'always' },
    overlay: 'show',
  });
  if (outcome.ok) noteCancelled(UNIT_ID, appointment_id, reason);
  else if (fateOf(outcome) === 'refused') void onRefusal();
  return outcome.ok;
}

/** The unit's lists begin with what the phone keeps. */
function noteCancelled(unit: Id, id: Id, reason: string): void {
  const change = (each: AppointmentRecord) => (sameId(each.id, id) ? { ...each, status: 'Cancelled', reason } : each);
  changeKept('dashboard', unit, (info) => ({ ...info, appointment: asList(info.appointment).map(change) }));
  const stays = ({ appointment_id }: AccessItemTransaction) => !sameId(appointment_id, id);
  changeKept('accessItems', unit, (info) => ({ ...info, item_transaction: asList(info.item_transaction).filter(stays) }));
}

export async function tellCancelled(screen: Screen): Promise<void> {
  await screen.tell('Appointment Cancelled', 'Appointment has been cancelled.', getLanguage('OK'));
  screen.open('HomeScreen', { refreshing: true });
}
