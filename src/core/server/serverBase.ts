import { brandInForce, Global } from '../Global';
import { settings } from '../settings';

/** Chooses the brand's live or development server as the base of every later request address. */
export function chooseServer(live: boolean): void {
  const servers = settings.servers[brandInForce()];
  Global.STATUS = live;
  Global.LINK = Global.LIVE_LINK = Global.TEST_LINK = live ? servers.live : servers.development;
}
