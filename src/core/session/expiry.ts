import type { Dialogs } from '../dialogs';
import type { Policy } from '../server/policies';
import { readData } from '../storage/store';

/** When a session counts as expired: the server says so in one of two ways, and the policy of a call says what follows. */

const tokenExpired = 'Token has expired';
const userNotFound = 'user_not_found';
const over = 'Session Expired.';

/** What a refusal or a failure says of the session that asked: it has to end, the user only hears of it, or nothing. */
export function expiryIn(
  code: number,
  message: string,
  policy: Pick<Policy, 'tokenExpired' | 'userNotFound'>,
): 'logout' | 'alert' | undefined {
  if (code) return code === 500 && message === tokenExpired && policy.tokenExpired === 'session' ? 'logout' : undefined;
  return message === userNotFound && policy.userNotFound !== 'message' ? policy.userNotFound : undefined;
}

/** Whether a message says that the session is over: for a request that nobody sees, whose policy lets nothing follow. */
export const saysExpired = (message: string): boolean => [tokenExpired, userNotFound].includes(message);

/** Kept until the session ends: the user has asked for the account's deletion, and no answer came. */
export const deletionUnanswered = 'DELETION_UNANSWERED';

/** What is told to a user whom the server no longer knows. */
export const expiredText = (text = over): string =>
  readData(deletionUnanswered) ? `${text}\n\nYour request to delete your account seems to have arrived.` : text;

export const tellExpired = (teller: Pick<Dialogs, 'alertDialog'>, text = over): void => teller.alertDialog('Alert', text);
