import { Global } from '@/core/Global';
import type { Id } from '@/core/records';
import type { Screen } from '@/core/Screen';
import type { RegistrationRecord } from './eventRegistrations';

/** What the server says to whoever registers for an event once more. */
export const registeredBefore = 'You have previously registered for this event!';

/** The signed-in user's registration for an event, on whichever phone it was made. Nothing when the server knows of none. */
export async function requestRegistration(screen: Pick<Screen, 'call'>, event_id: Id): Promise<RegistrationRecord | undefined> {
  const outcome = await screen.call<{ message?: string; data?: RegistrationRecord }>({
    path: Global.CHECK_EVENT,
    fields: { event_id },
    os: false,
    information: false,
    // The server spells it so. It only means that there is no registration.
    refusalText: (message) => (message === 'Partcipant is not found.' ? '' : message),
    report: { os: Global.IMEI },
    rules: { offline: 'silent', userNotFound: 'alert' },
  });
  const { message, data } = (outcome.ok && outcome.data) || {};
  return message === registeredBefore ? data : undefined;
}
