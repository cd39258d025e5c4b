import { Global } from '@/core/Global';
import type { Id } from '@/core/records';
import type { Screen } from '@/core/Screen';
import type { ServerCall } from '@/core/server/call';
import type { RegistrationRecord } from './eventRegistrations';

/** What the server says to whoever registers for an event once more. */
export const registeredBefore = 'You have previously registered for this event!';

/**
 * Asks for the signed-in user's registration for an event, on whichever phone it was made: 'none' when there is none,
 * nothing when the server doesn't tell.
 */
export async function requestRegistration(
  screen: Pick<Screen, 'call'>,
  event_id: Id,
  how: Pick<ServerCall, 'overlay' | 'rules'> = {},
): Promise<RegistrationRecord | 'none' | undefined> {
  const outcome = await screen.call<{ message?: string; data?: RegistrationRecord }>({
    path: Global.CHECK_EVENT,
    fields: { event_id },
    os: false,
    information: false,
    // The server spells it so. It only means that there is no registration.
    refusalText: (message) => (message === 'Partcipant is not found.' ? '' : message),
    report: { os: Global.IMEI },
    ...how,
    rules: { userNotFound: 'alert', ...how.rules },
  });
  if (!outcome.ok) return outcome.why === 'refused' ? 'none' : undefined;
  const { message, data } = outcome.data ?? {};
  return (message === registeredBefore && data) || 'none';
}
