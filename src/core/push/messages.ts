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
import { callMessages, subjects, type Moment } from './handling';
import { fetchSubject } from './unitData';

/** Push messages in every state of the app. */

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

async function handle(message: PushMessage, moment: Moment): Promise<void> {
  // The phone may still get messages of a session that has ended.
  if (!Global.TOKEN) return;
  const { data, title, body } = message;
  if (data.type && data.type in callMessages) return handleCall(message, moment);
  if (moment === 'asleep') return;
  if (moment === 'foreground') showNotificationFromAppJs(title, body, data);
  await processNotification(data, moment === 'opened' || moment === 'initial');
}

/** Calls move nobody: whoever reads or writes something goes on with it. */
async function handleCall({ data, title, body }: PushMessage, moment: Moment): Promise<void> {
  const told = callMessages[data.type ?? ''];
  if (told !== 'rings') calls.callIsOver(data);
  // A tap on its notification comes late: the call may be over, which after a new start only Android's messages can tell.
  else if (moment === 'opened' && calls.isOver(data)) return;
  else if (moment !== 'initial' || (Global.OS === 'AND' && data.intercom_id && (await readReachability()))) calls.ring(data);
  if (told === 'missed' && moment === 'foreground' && Global.OS === 'AND') showNotificationFromAppJs(title, body, data);
}

/** Fetches what the message is about and leads home; when the user tapped the message, to its unit. */
async function processNotification(payload: PushPayload, tapped: boolean): Promise<void> {
  // Without a connection nobody can tell when it is over, and the app works offline.
  if (readData('APP_MODE', true) === 'MaintenanceMode' && (await readReachability())) return maintenanceMode();
  if (payload.protocol === 'LOCAL_NOTIFICATION') {
    openedReminder();
    return road.toHomePage();
  }
  const subject = subjects[payload.type ?? ''];
  if (!subject || subject === 'appointment') return road.toHomePage();

  Global.INTERNET = await readReachability();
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
  if (payload.type === 'intercom_missed_call') return openRoute('HomeScreen');
  const subject = subjects[payload.type ?? ''];
  if (subject && (await fetchSubject(subject, payload, { screen, overlay: 'show' })) === 'kept') showItsUnit();
}

/** The user tapped the daily reminder of what waits in the offline queue. */
export function openedReminder(): void {
  Global.LINK_TO_SYNC = true;
  void clearNotificationReminder();
}
