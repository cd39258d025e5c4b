import { Global, isLumo } from './Global';
import { openRoute } from './navigation/openRoute';
import { nextSession } from './sessionMark';
import { clearStore } from './store';

/** Ends the session on this phone and tells the server. */
export function requestLogout(): void {
  nextSession();
  Global.CURRENT_PAGE = 'LOGIN';
  clearLogin();
  openRoute(isLumo() ? 'HomeScreen' : 'LoginScreen', isLumo() ? { refreshing: true } : undefined);
}

export function clearLogin(): void {
  Global.TOKEN = '';
  clearStore();
}
