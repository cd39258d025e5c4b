import {
  handleBackgroundMessages,
  initialMessage,
  onForegroundMessage,
  onOpenedMessage,
  type PushMessage,
} from '@/platform/push';
import { readReachability } from '@/platform/reachability';
import { maintenanceMode } from '../server/failures';
import { type CallingScreen } from '../server/call';
import { Global } from '../Global';
import { initWithoutScreen } from '../init';
import { isOpen, openRoute } from '../navigation/openRoute';
import type { PushPayload } from '../records';
import { clearNotificationReminder } from '../phone/reminder';
import { showNotificationFromAppJs } from '../root/root';
import { requestLogoutSplash } from '../session/session';
import { readData } from '../storage/store';
import { mustUpdate } from '../session/updates';
import * as calls from './calls';
import { stepsFor, subjects, type Moment, type Step } from './handling';
import { fetchSubject } from './unitData';

/** Push messages in every state of the app. What each does stands in handling.ts. */

/** The start-up road, as far as messages lead there. */
interface Road {
  toHomePage(): void;
  toLoginPage(): void;
}

/** Takes messages from the moment the app's code runs, also while no screen is there. */
export function noteMessages(): void {
  handleBackgroundMessages(async (message) => {
    await initWithoutScreen();
    await handle(message, 'asleep');
  });
}

let road: Road = { toHomePage: () => undefined, toLoginPage: () => undefined };
let release = (): void => undefined;

/** Takes the messages of a signed-in user; the listeners of the session before end. */
export function followMessages(startRoad: Road): void {
  road = startRoad;
  release();
  const ends = [
    onForegroundMessage((message) => void handle(message, 'foreground')),
    onOpenedMessage((message) => void handle(message, 'opened')),
  ];
  release = () => ends.forEach((end) => end());
  handleBackgroundMessages((message) => handle(message, 'background'));
  initialMessage().then(
    (message) => message && handle(message, 'initial'),
    (error: unknown) => console.warn('The first notification was not read', error),
  );
}

async function handle({ data, title, body }: PushMessage, moment: Moment): Promise<void> {
  // The phone may still get messages of a session that has ended.
  if (!Global.TOKEN) return;
  const actions: Record<Step, () => void | Promise<void>> = {
    'note status': () => void (Global.INTERCOM_STATUS = data.type ?? ''),
    'fill call': () => calls.fillCall(data),
    'clear call': calls.clearCall,
    'call is over': calls.callIsOver,
    ring: () => calls.ring(data),
    'end ringing': () => calls.endRinging(data),
    'note background': () => void Object.assign(Global, { STATE: 'background', PREVIOUS_PAGE: '' }),
    'leave call': calls.leaveCall,
    'go home': () => calls.goHomeAfterCall(),
    'go home or end': calls.goHomeOrEnd,
    process: () => processNotification(data, moment === 'opened' || moment === 'initial'),
    banner: () => showNotificationFromAppJs(title, body, data),
  };
  for (const step of stepsFor(data.type, moment, Global.OS)) await actions[step]();
}

/** Fetches what the message is about and leads home; when the user tapped the message, to its unit. */
async function processNotification(payload: PushPayload, tapped: boolean): Promise<void> {
  // Without a connection nobody can tell when it is over, and the app works offline.
  if (readData('APP_MODE', true) === 'MaintenanceMode' && (await readReachability())) return maintenanceMode();
  if (payload.protocol === 'LOCAL_NOTIFICATION') {
    openedReminder();
    return road.toHomePage();
  }
  const { type = '' } = payload;
  const subject = subjects[type];
  if (subject === 'appointment' || (!subject && !/^intercom(_missed_call|_reject_call)?$/.test(type))) return road.toHomePage();

  Global.INTERNET = await readReachability();
  if (!subject) {
    if (!Global.INTERNET || Global.OS === 'IOS') return;
    if (type !== 'intercom') calls.goHomeAfterCall();
    else if (payload.intercom_id) calls.ring(payload);
    return;
  }
  if (!Global.INTERNET || !payload.plan_id) return road.toHomePage();
  const result = await fetchSubject(subject, payload, { gate: mustUpdate });
  if (result === 'stop') return;
  if (result === 'session over') {
    requestLogoutSplash();
    return road.toLoginPage();
  }
  if (result === 'kept' && tapped) showItsUnit();
  else road.toHomePage();
}

/** Brings up the home screen, which then selects the unit of the kept message. */
function showItsUnit(): void {
  Global.INAPP_NOTIFICATION = true;
  if (isOpen('HomeScreen')) openRoute('HomeScreen');
  else road.toHomePage();
}

/** The user tapped the banner of a message. */
export async function openMessage(payload: PushPayload, screen: CallingScreen): Promise<void> {
  if (!Global.INTERNET) return;
  if (payload.type === 'intercom_missed_call' || payload.type === 'intercom_reject_call') {
    Global.INTERCOM_DETAILS = [];
    Global.CALLUUID = '';
    openRoute('HomeScreen');
    return;
  }
  const subject = subjects[payload.type ?? ''];
  if (subject && (await fetchSubject(subject, payload, { screen, overlay: 'show' })) === 'kept') showItsUnit();
}

/** The user tapped the daily reminder of what waits in the offline queue. */
export function openedReminder(): void {
  Global.LINK_TO_SYNC = true;
  void clearNotificationReminder();
}
