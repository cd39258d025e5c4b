import {
  handleBackgroundMessages,
  initialMessage,
  onForegroundMessage,
  onOpenedMessage,
  type PushMessage,
} from '@/platform/push';
import { readReachability } from '@/platform/reachability';
import { maintenanceMode } from '@/core/server/failures';
import { policies } from '@/core/server/policies';
import { appDialogs } from '@/core/dialogs';
import { Global } from '@/core/Global';
import { initWithoutScreen } from '@/core/init';
import { isOpen } from '@/core/navigation/openRoute';
import { leadTo } from '@/core/navigation/leadTo';
import type { PushPayload } from '@/core/records';
import { openedReminder } from '@/outbox/syncReminder';
import { showNotificationFromAppJs } from './root';
import { expiredText, saysExpired, tellExpired } from '@/core/session/expiry';
import { requestLogoutSplash } from '@/core/session/logout';
import { readData, removeData, storeRecord } from '@/core/storage/store';
import { mustUpdate } from '@/core/appUpdates';
import { fetchData } from '@/core/unit/data';
import * as calls from '@/intercom/incomingCalls';
import { callMessages, subjects } from '@/core/pushTypes';

/**
 * Push messages in every state of the app. One that arrives moves nobody: whoever reads or writes something goes
 * on with it. One that the user taps leads to its unit: what `follow` keeps of it decides there which unit the home
 * screen chooses (home/unitOfTappedMessage.ts) and what the dashboard opens (home/dashboard/openTappedMessage.ts).
 */

/** The start-up road, as far as messages lead there. */
interface Road {
  toLoginPage(): void;
}

/** Not there before the road has led a session home: until then messages only let the phone ring. */
let road: Road | undefined;

/** Takes what arrives from the moment the app's code runs, also while no screen is there. */
export function noteMessages(): void {
  onForegroundMessage((message) => void receive(message, true));
  handleBackgroundMessages((message) => receive(message, false));
}

let release = (): void => undefined;

/** Takes what a signed-in user taps, the notification that started the app included. */
export function followMessages(startRoad: Road): void {
  road = startRoad;
  release();
  release = onOpenedMessage(({ data }) => void follow(data));
  initialMessage().then(
    (message) => message && follow(message.data, 'start'),
    (error: unknown) => console.warn('The first notification was not read', error),
  );
}

async function receive({ data, title, body }: PushMessage, inFront: boolean): Promise<void> {
  if (!Global.TOKEN) await initWithoutScreen();
  // The phone may still get messages of a session that has ended.
  if (!Global.TOKEN) return;
  const call = callMessages[data.type ?? ''];
  if (call === 'rings') return calls.ring(data);
  if (call) calls.callIsOver(data);
  if (inFront && (!call || (call === 'missed' && Global.OS === 'AND'))) showNotificationFromAppJs(title, body, data);
  if (call || !road || (await isMaintained())) return;
  // Of an appointment that comes up the phone knows all.
  if (subjects[data.type ?? ''] !== 'appointment') await fetchNews(data);
}

/** The user tapped the notification of a message. */
async function follow(data: PushPayload, moment?: 'start'): Promise<void> {
  if (!Global.TOKEN) return;
  const call = callMessages[data.type ?? ''];
  if (call === 'rings') {
    // iOS has shown the call that started the app by itself.
    if (!moment || (Global.OS === 'AND' && data.intercom_id && (await readReachability()))) calls.ring(data);
    return;
  }
  if (call) {
    calls.callIsOver(data);
    // As the banner does, which stands in its place while the app is open.
    if (call === 'missed' && Global.OS === 'AND' && (await readReachability())) void goHome();
    return;
  }
  // On a bad line its data takes long: nobody may believe meanwhile that another unit is the one.
  if (subjects[data.type ?? ''] && data.plan_id) void showItsUnit(data);
  if (await isMaintained()) return;
  if (data.protocol === 'LOCAL_NOTIFICATION') openedReminder();
  else await fetchNews(data);
}

/** Without a connection nobody can tell when the maintenance is over, and the app works offline. */
async function isMaintained(): Promise<boolean> {
  const maintained = readData('APP_MODE', true) === 'MaintenanceMode' && (await readReachability());
  if (maintained) maintenanceMode();
  return maintained;
}

const kinds = { issues: 'issues', appointment: 'dashboard', 'clearance letter': 'info' } as const;

/** Fetches what a message is about into the data of its unit. Failures are not shown. */
async function fetchNews({ type = '', plan_id }: PushPayload): Promise<void> {
  const subject = subjects[type];
  if (!subject || !plan_id) return;
  Global.INTERNET = await readReachability();
  if (!Global.INTERNET) return;
  const outcome = await fetchData(kinds[subject], plan_id, {
    policy: policies.background,
    rules: { maintenance: true, versions: 'never' },
    report: undefined,
    gate: mustUpdate,
  });
  // The server no longer knows this session.
  if (outcome.ok || !saysExpired(outcome.message)) return;
  const expired = expiredText();
  requestLogoutSplash();
  road?.toLoginPage();
  // Whoever was reading or writing something finds the sign-in in its place.
  tellExpired(appDialogs, expired);
}

/** Keeps the message for the home screen, which selects its unit, and for the dashboard, which opens what it is about. */
async function showItsUnit(payload: PushPayload): Promise<void> {
  storeRecord('PUSH_NOTIFICATION', payload);
  Global.INAPP_NOTIFICATION = true;
  if (await goHome()) return;
  removeData('PUSH_NOTIFICATION');
  Global.INAPP_NOTIFICATION = false;
}

/** During the maintenance that waits: the home screen has the news afterwards. The start leads home by itself. */
async function goHome(): Promise<boolean> {
  return !isOpen('HomeScreen') || Global.MAINTENANCE_MODE || leadTo('HomeScreen');
}

/** The user tapped the banner of a message. */
export async function openMessage(payload: PushPayload): Promise<void> {
  if (!Global.INTERNET) return;
  if (payload.type === 'intercom_missed_call') void goHome();
  else await follow(payload);
}
