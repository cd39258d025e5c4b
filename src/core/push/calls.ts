import { endApp } from '@/platform/appLife';
import { bringToFront, endCall, onCallEvent, showIncomingCall, type CallEvent } from '@/platform/callScreen';
import { readReachability } from '@/platform/reachability';
import { completeVoipCall, onVoip, type VoipCall } from '@/platform/voip';
import { callServer } from '../server/call';
import { now } from '../helpers/dates';
import { Global } from '../Global';
import { initWithoutScreen } from '../init';
import { goBack, isOpen, openRoute, routeInFront } from '../navigation/openRoute';
import type { PushPayload } from '../records';
import { getDeviceInfo } from '../server/request';
import { restoreSession } from '../session/session';
import { storeData, storeData_Encrypt } from '../storage/store';

/** The intercom call that rings or is answered: its state in `Global`, and the phone's call screen. */

export function fillCall(payload: PushPayload): void {
  Global.INTERCOM_DETAILS = payload;
  Global.BLN_INTERCOM = true;
  Global.CALLER_NAME = payload.caller_name ?? '';
  Global.SESSION_ID = payload.session_id ?? '';
  Global.CALL_UNIT_ID = payload.drawing_plan_id ?? '';
  Global.CALL_PROJECT_ID = payload.project_id ?? '';
}

export function clearCall(): void {
  fillCall({});
  callIsOver();
  Global.CALLUUID = '';
}

export function callIsOver(): void {
  Global.BLN_INTERCOM = false;
  Global.INTERCOM_DETAILS = [];
}

/** The call that the phone's call screen was asked to show last. */
let shown: string | undefined;

export function ring({ uuid = '', caller_name = '' }: PushPayload): void {
  if (uuid && uuid === shown) return;
  shown = uuid;
  showIncomingCall(uuid, caller_name);
}

export const endRinging = ({ uuid = '' }: PushPayload): void => endCall(uuid);

/** Screens in which the user writes what no call may cost. */
const writing = ['AddIssueScreen', 'AddInfoScreen'];

/** Closes the screen of an answered call. */
export function leaveCall(): void {
  if (routeInFront() === 'IntercomAnswerScreen') goBack();
}

/** Before the home screen is open, the start-up road leads there by itself. */
export function goHomeAfterCall(params?: object): void {
  if (writing.some(isOpen)) leaveCall();
  else if (isOpen('HomeScreen')) openRoute('HomeScreen', params);
}

export function goHomeOrEnd(): void {
  if (Global.STATE === 'active') goHomeAfterCall();
  else endApp();
}

/** The start-up road has led home: screens can be opened. */
let roadIsOpen = false;
/** A call was answered before that. */
let answeredEarly = false;

/** Notes the calls from the moment the app's code runs, with or without screens. */
export function noteCalls(): void {
  // First whose call it is, then what became of it.
  onVoip({
    token(token) {
      Global.VOIP_PUSHTOKEN = token;
      storeData_Encrypt('VOIP_PUSHTOKEN', token);
    },
    call: noteVoipCall,
  });
  onCallEvent(actOnCall);
}

function noteVoipCall({ uuid, callerName, id, property_id, ...call }: VoipCall): void {
  if (call.protocol === 'intercom')
    storeData('VOIP', `VOIP Splash ${JSON.stringify({ uuid, protocol: call.protocol })} ${now('YYYY-MM-DD HH:mm:ss')}`);
  if (uuid) completeVoipCall(uuid);
  if (Global.TOKEN || restoreSession())
    fillCall({ ...call, uuid, caller_name: callerName, drawing_plan_id: id, project_id: property_id });
  // iOS has shown it already: the server may never have heard of the logout.
  else if (uuid) endCall(uuid);
}

/** Opens answered calls from now on, and one that was answered before and goes on. */
export function followCalls(): void {
  roadIsOpen = true;
  if (answeredEarly) openCall();
}

function openCall(): void {
  answeredEarly = !roadIsOpen;
  if (roadIsOpen) openRoute('IntercomAnswerScreen', { item: [] });
}

function actOnCall({ kind, uuid }: CallEvent): void {
  const time = now('YYYY-MM-DD HH:mm:ss');
  if (kind === 'displayed') {
    Global.CALLUUID = uuid;
    storeData('IncomingCall', `Incoming Splash  ${time}`);
  } else if (kind === 'answered') {
    storeData('AnswerCall', `CALLING  ${time}`);
    bringToFront();
    openCall();
  } else {
    shown = undefined;
    answeredEarly = false;
    if (Global.SESSION_ID && Global.INTERCOM_STATUS !== 'intercom_missed_call') void requestRejectCall();
  }
}

/** Tells the server that the call was declined or hung up here. */
export async function requestRejectCall(): Promise<void> {
  if (!roadIsOpen) await initWithoutScreen();
  Global.INTERNET = await readReachability();
  const outcome = await callServer<object>({
    path: Global.INTERCOM_REJECTCALL,
    os: false,
    fields: { project_id: Global.CALL_PROJECT_ID, session_id: Global.SESSION_ID },
    rules: { userNotFound: 'alert', versions: 'never' },
    report: { information: getDeviceInfo() },
    speedNote: ' at requestRejectCall',
  });
  if (!outcome.ok || !outcome.data || (Array.isArray(outcome.data) && !outcome.data.length)) return;
  callIsOver();
  goHomeAfterCall({ loading: true });
}
