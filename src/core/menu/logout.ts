import { getLanguage } from '@/strings/getLanguage';
import { askYesNo } from '../alerts';
import { requestLogout } from '../session';

export const clickLogoutButton = (): void => askYesNo({ message: getLanguage('LOGOUT_LABEL'), yes: requestLogout });
