import { readReminder, tapReminder } from '@/platform/localNotifications.web';
import { answers } from '@/platform/permissions.web';
import { cutConnection } from '@/platform/reachability.web';
import * as cipher from './cipher';
import { Global } from './Global';
import { navigationRef, openRoute } from './navigation/openRoute';
import * as queue from './queue';
import * as store from './store';

/**
 * What the browser lacks of a phone, a test (or a person at the console) does by hand through
 * `window.phone`. Every stand-in that can be triggered from outside is offered here.
 */
export const phone = {
  /** The shared record, for a test that needs a state which no screen sets yet. */
  Global,
  store,
  cipher,
  /** The offline queue: `phone.queue.pendingRows()` shows what waits. */
  queue,
  open: openRoute,
  /** The parameters that the screen in front was opened with. */
  paramsInFront: () => navigationRef.getCurrentRoute()?.params,
  /** Loses the connection, or brings it back. The page itself still loads. */
  cutConnection,
  /** What the user answers when the app asks for the camera or the photos: change its members. */
  permissions: answers,
  /** The daily reminder that is set, if any. */
  readReminder,
  tapReminder,
};

declare global {
  interface Window {
    phone: typeof phone;
  }
}

window.phone = phone;
