import { getLanguage } from '@/strings/getLanguage';
import { askYesNo } from '../dialogs/alerts';
import { requestLogout } from '../session/session';

export const clickLogoutButton = (): void => askYesNo({ message: getLanguage('LOGOUT_LABEL'), yes: requestLogout });
