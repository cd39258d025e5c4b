import { callServer, type CallingScreen, type Outcome } from '@/core/server/call';
import { policies } from '@/core/server/policies';
import { Global } from '@/core/Global';
import type { Fields } from '@/core/server/request';
import { mustUpdate } from '@/core/appUpdates';

interface SignInCall {
  screen: CallingScreen;
  path: string;
  fields: Fields;
  information?: boolean;
  /** What "user_blocked" says to the user; without it the message shows as it comes. */
  blocked?: string;
  /** A critical version above the installed one stops the sign-in at the update alert. */
  updateGate?: boolean;
}

/** What the server wants to know of the phone that somebody signs in on. */
export const phoneFields = () => ({
  push_token: Global.PUSH_TOKEN,
  os_version: Global.OS_VERSION,
  app_version: Global.APP_VERSION,
});

/**
 * One step of the sign-in. It yields the reply's data; whatever else the server says, or doesn't,
 * is shown here. A success without data counts as a server that can't be reached.
 */
export function signInCall<T>({ screen, path, fields, information, blocked, updateGate }: SignInCall): Promise<Outcome<T>> {
  return callServer<T>({
    screen,
    path,
    token: false,
    fields: { ...fields, ...phoneFields() },
    information,
    policy: policies.signIn,
    refusalText: (message) => (message === 'user_blocked' && blocked) || message,
    gate: updateGate ? mustUpdate : undefined,
  });
}
