import { Global } from '../Global';
import { settings, type Brand } from '../settings';

/** The base of every request address for the brand in force. */
export function serverBase(live: boolean): string {
  const servers = settings.servers[Global.APPNAME as Brand] ?? settings.servers.tenvara;
  return live ? servers.live : servers.development;
}

/** Chooses the live or the development server for every later call. */
export function chooseServer(live: boolean): void {
  Global.STATUS = live;
  Global.LINK = Global.LIVE_LINK = Global.TEST_LINK = serverBase(live);
}
