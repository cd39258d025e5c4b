import { currentDialog, dialogsHere, untilLeft, type Dialogs } from '@/core/dialogs';
import { getLanguage } from '@/core/getLanguage';
import { requestLogout } from '@/core/session/logout';
import { pendingRows } from './queue';

/** What still waits in the queue stays on this phone: who logs out to go on with a new one wouldn't find it there. */
export async function mayLogout({ askYesNo }: Pick<Dialogs, 'askYesNo'>): Promise<boolean> {
  const { length } = await pendingRows().catch(() => []);
  // Who has pressed twice meanwhile is asked once.
  if (currentDialog()) return false;
  const question = getLanguage('LOGOUT_LABEL');
  const note = `You still have ${length} issue(s) to submit. To do so, log in again on this phone.`;
  return askYesNo({ message: length ? `${question}\n\n${note}` : question });
}

/** The question goes with its session: nobody ends the next one by it. */
export const clickLogoutButton = (): void =>
  untilLeft(async () => {
    if (await mayLogout(dialogsHere())) requestLogout();
  });
