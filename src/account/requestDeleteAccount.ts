import { appDialogs } from '@/core/dialogs';
import { getLanguage } from '@/core/getLanguage';
import { Global } from '@/core/Global';
import { callServer, fateOf } from '@/core/server/call';
import { deletionUnanswered } from '@/core/session/expiry';
import { leaveSession } from '@/core/session/logout';
import { sessionMark } from '@/core/session/sessionMark';
import { storeData } from '@/core/storage/store';

/** Asks for the end of the account. Its user hears of the answer wherever they are by then, and is signed out. */
export async function requestDeleteAccount(): Promise<void> {
  const session = sessionMark();
  const outcome = await callServer<unknown>({
    path: Global.DELETION_ACCOUNT_REQUEST,
    rules: { statusCode: 'alert', versions: 'always', empty: 'refusal', network: 'speed, no log' },
  });
  if (session !== sessionMark()) return;
  // If it has arrived, whatever is asked next finds the session at its end.
  if (fateOf(outcome) === 'unanswered') storeData(deletionUnanswered, 'YES');
  if (!outcome.ok || !outcome.data) return;
  const { data } = outcome;
  const text = typeof data === 'string' ? data : JSON.stringify(data);
  await appDialogs.tell('Delete Account Request Submitted', text, getLanguage('OK'));
  if (session === sessionMark()) leaveSession('sign in');
}
