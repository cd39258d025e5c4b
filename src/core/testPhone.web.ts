import { cutConnection } from '@/platform/reachability.web';
import { Global } from './Global';
import { openRoute } from './navigation/openRoute';
import * as store from './store';

/**
 * What the browser lacks of a phone, a test (or a person at the console) does by hand through
 * `window.phone`. Every stand-in that can be triggered from outside is offered here.
 */
export const phone = {
  /** The shared record, for a test that needs a state which no screen sets yet. */
  Global,
  store,
  open: openRoute,
  /** Loses the connection, or brings it back. The page itself still loads. */
  cutConnection,
};

declare global {
  interface Window {
    phone: typeof phone;
  }
}

window.phone = phone;
