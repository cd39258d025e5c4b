import type { Dialogs } from '../dialogs';
import type { Policy } from '../server/policies';

/** When a session counts as expired: the server says so in one of two ways, and the policy of a call says what follows. */

const tokenExpired = 'Token has expired';
const userNotFound = 'user_not_found';

/** What a refusal or a failure says of the session that asked: it has to end, the user only hears of it, or nothing. */
export function expiryIn(
  code: number,
  message: string,
  policy: Pick<Policy, 'tokenExpired' | 'userNotFound'>,
): 'logout' | 'alert' | undefined {
  if (code) return code === 500 && message === tokenExpired && policy.tokenExpired === 'session' ? 'logout' : undefined;
  return message === userNotFound && policy.userNotFound !== 'message' ? policy.userNotFound : undefined;
}

/** The same for a request that nobody sees, whose policy lets nothing follow. */
export const saysExpired = (message: string): boolean => [tokenExpired, userNotFound].includes(message);

export const tellExpired = (teller: Pick<Dialogs, 'alertDialog'>, text = 'Session Expired.'): void =>
  teller.alertDialog('Alert', text);
