import type { Dialogs } from '@/core/dialogs';
import { Global } from '@/core/Global';
import { callServer, type CallingScreen } from '@/core/server/call';
import { policies } from '@/core/server/policies';
import { getLanguage } from '@/core/getLanguage';
import { destinationsOf, masked, type FoundAccount } from './oneTimeCodes';

/** By what an account can be found when its username is forgotten. */
export type Known = { ic_passport: string } | { email: string } | { contact: string; dial_code: string };

interface Answer {
  /** The username is on its way, as these words say. */
  sent?: string;
  /** Nobody has that identity number. */
  unknownNumber?: boolean;
  refused?: string;
}

/** Has the server send the username. The answer is left to the screen; failures have been told. */
export async function requestForgotUsername(screen: CallingScreen, by: Known): Promise<Answer> {
  const byNumber = 'ic_passport' in by;
  const outcome = await callServer<FoundAccount>({
    screen,
    path: Global.FORGOTUSERNAME,
    token: false,
    fields: byNumber ? { ic_passport: by.ic_passport.trim().replace(/-/g, '') } : by,
    information: byNumber,
    policy: policies.signIn,
    rules: { refusal: 'silent', empty: 'silent' },
    overlay: 'show',
  });
  if (outcome.ok) {
    const first = outcome.data && destinationsOf(outcome.data).first;
    return outcome.data ? { sent: `Username have been sent to ${first ? masked(first) : ''}.` } : {};
  }
  if (outcome.why !== 'refused') return {};
  if (byNumber && outcome.message === 'Invalid IC/Passport.') return { unknownNumber: true };
  return { refused: outcome.message || getLanguage('SERVER_ERROR') };
}

/** After an unknown identity number: whether the user goes on with an e-mail address or a phone number. */
export const askForOtherWay = ({ askYesNo }: Pick<Dialogs, 'askYesNo'>): Promise<boolean> =>
  askYesNo({
    message:
      'ID number entered incorrect / not found.\nPlease enter email or contact number to retrieve your username alternatively.',
    no: 'Cancel',
    yes: 'OK',
  });
