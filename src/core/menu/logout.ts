import { getLanguage } from '@/strings/getLanguage';
import { askYesNo } from '../dialogs/alerts';
import { requestLogout } from '../session/session';

export async function clickLogoutButton(): Promise<void> {
  if (await askYesNo({ message: getLanguage('LOGOUT_LABEL') })) requestLogout();
}
