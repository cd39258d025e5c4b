import { Dimensions } from 'react-native';
import { readReminder, tapReminder } from '@/platform/localNotifications.web';
import { answers } from '@/platform/permissions.web';
import { scanner } from '@/platform/codeInSight.web';
import { changeAppState } from '@/platform/appLife.web';
import { mediaService } from '@/platform/CallAudio.web';
import { answerCall, endCall } from '@/platform/callScreen.web';
import { syncEngine } from '@/issuelists/sync/syncEngine';
import { followLink } from '@/platform/links.web';
import { pushService } from '@/platform/push.web';
import { cutConnection } from '@/platform/reachability.web';
import { smsCodes } from '@/rewards/smsCodes';
import * as cipher from '@/core/storage/cipher';
import { shareSheet } from '@/platform/sharing.web';
import { launcher } from '@/platform/shortcuts.web';
import { eventEmitter } from '@/core/eventEmitter';
import { Global } from '@/core/Global';
import { saveLocationSettings } from '@/core/storage/locationTrees';
import * as queue from '@/outbox/queue';
import { checkOfflineData } from '@/outbox/queuedInLists';
import { navigationRef, openNamed, routeInFront } from '@/core/navigation/openRoute';
import { changeEnvironment } from './root';
import { requestLogout } from '@/core/session/logout';
import * as store from '@/core/storage/store';

/**
 * What the browser lacks of a phone, a test (or a person at the console) does by hand through
 * `window.phone`. Every stand-in that can be triggered from outside is offered here. What starts the
 * app stands in the page's address, see src/platform/launch.web.ts. Only pages whose settings say `testPhone` have it.
 */
export const phone = {
  /** The shared record, for a test that needs a state which no screen sets yet. */
  Global,
  store,
  cipher,
  /** The offline queue: `phone.queue.pendingRows()` shows what waits. */
  queue: { ...queue, checkOfflineData, saveLocationSettings },
  /** Uploads the queue, or downloads units: `phone.sync.startSyncData({ upload: false, units, done: 'Done.' })`. */
  get sync() {
    return syncEngine();
  },
  /** Whether the app is drawn and can open screens. */
  isReady: (): boolean => navigationRef.isReady(),
  open(route: string, params?: object): void {
    if (!openNamed(route, params)) throw new Error(`No route is called ${route}`);
  },
  /** The parameters that the screen in front was opened with. */
  paramsInFront: () => navigationRef.getCurrentRoute()?.params,
  routeInFront,
  logout: requestLogout,
  eventEmitter,
  changeEnvironment,
  /** Loses the connection, or brings it back. The page itself still loads. */
  cutConnection,
  /** The text size of the phone's settings, 1 at first. What is drawn from then on follows it. */
  enlargeTexts(scale: number): void {
    Dimensions.get('window').fontScale = scale;
  },
  /** What the user answers when the app asks for the camera or the photos: change its members. */
  permissions: answers,
  /** The daily reminder that is set, if any. */
  readReminder,
  tapReminder,
  /** `push.deliver({ data, title, body }, 'foreground')`; a message of type "intercom" makes the phone ring. */
  push: pushService,
  answerCall,
  endCall,
  /** What carries the audio of calls: a test replaces its `load`. */
  mediaService,
  followLink,
  /** What was shared last: its title and message. */
  shareSheet,
  /** Holds a code before the camera: `scanner.read('WELCOME-HOME')`. */
  scanner,
  /** Takes the service that sends one-time codes by SMS, which the app itself lacks. */
  smsCodes,
  /** `launcher.press('Panic Button')` */
  launcher,
  /** Sends the app to the background, and back to "active". */
  changeAppState,
};

declare global {
  interface Window {
    phone: typeof phone;
  }
}

window.phone = phone;
