import {
  bringToFront,
  callId,
  endCall,
  onCallEvent,
  prepareCallScreen,
  showIncomingCall,
  type CallEvent,
} from '@/platform/callScreen';
import { readReachability } from '@/platform/reachability';
import { completeVoipCall, onVoip, type VoipCall } from '@/platform/voip';
import { callServer } from '@/core/server/call';
import { getDeviceInfo, tellServer } from '@/core/server/request';
import { beforeLogout } from '@/core/session/logout';
import { urgentRequest } from './urgentRequest';
import { now } from '@/core/helpers/dates';
import { Global } from '@/core/Global';
import { initWithoutScreen } from '@/core/init';
import type { PushPayload } from '@/core/records';
import { restoreSession } from '@/core/session/session';
import { readList, storeData, storeData_Encrypt, storeRecord } from '@/core/storage/store';

/**
 * The intercom calls that ring or are answered, from the server's message to the phone's call screen and
 * back. Each message and each event touches only the call that it names.
 */

type Names = Pick<PushPayload, 'uuid' | 'session_id'>;

/** The phone's call screen knows a call by its uuid, the server by its session. */
export const isSameCall = (a: Names, b: Names): boolean =>
  (!!a.uuid && !!b.uuid && callId(a.uuid) === callId(b.uuid)) || (!!a.session_id && a.session_id === b.session_id);

/** It rings or is talked in. */
export const goesOn = (call: Names): boolean => !!find(call);

const find = (call: Names): PushPayload | undefined => Global.INTERCOM_DETAILS.find((each) => isSameCall(each, call));

function note(call: PushPayload): void {
  Global.INTERCOM_DETAILS = [...Global.INTERCOM_DETAILS, call];
  openAnswered();
}

/**
 * The calls that ended last, by their uuids. A message that a call rings may come after the one that it is over,
 * and its notification may be tapped hours later, when the app has started anew.
 */
const callsOver = (): string[] => readList('CALLS_OVER') ?? [];

const isOver = ({ uuid }: Names): boolean => !!uuid && callsOver().includes(callId(uuid));

function forget(call: Names): void {
  if (call.uuid && !isOver(call)) storeRecord('CALLS_OVER', [...callsOver().slice(-19), callId(call.uuid)]);
  Global.INTERCOM_DETAILS = Global.INTERCOM_DETAILS.filter((each) => !isSameCall(each, call));
}

/** Shows a call on the phone's call screen, once however often it is reported, and not when it is over. */
export function ring(call: PushPayload): void {
  if (find(call) || isOver(call)) return;
  note(call);
  showIncomingCall(call.uuid ?? '', call.caller_name ?? '');
}

/** The server says that a call was missed, ended by the other side or rejected. */
export function callIsOver(message: PushPayload): void {
  const call = { ...message, ...find(message) };
  forget(call);
  if (call.uuid) endCall(call.uuid);
  tellScreens(call, 'server');
}

/** Ends a call on the phone's call screen. What the server is told is up to the caller of this. */
export function leaveCall(call: PushPayload): void {
  forget(call);
  if (call.uuid) endCall(call.uuid);
}

/** Ends a call whose own screen can't do so, and tells the caller. */
export function hangUp(call: PushPayload): void {
  leaveCall(call);
  void requestRejectCall(call);
}

/** Nobody can answer after a logout: whoever rings is told so while the token still counts. */
function endWithSession(): void {
  for (const call of Global.INTERCOM_DETAILS) {
    leaveCall(call);
    const { project_id = '', session_id = '' } = call;
    // At once, ahead of the logout itself.
    if (!tellScreens(call, 'phone'))
      tellServer(Global.INTERCOM_REJECTCALL, { project_id, session_id, information: getDeviceInfo() });
  }
}

/** Who ended a call: what the server ended, it needn't be told. */
type Ender = 'server' | 'phone';
/** The screens of calls that go on. Each answers whether the call is its own. */
const screens = new Set<(call: Names | 'any', by: Ender) => boolean>();

/** For a call's screen: it hears of ends that come from elsewhere. */
export function watchEnds(screen: (call: Names | 'any', by: Ender) => boolean): () => void {
  screens.add(screen);
  return () => screens.delete(screen);
}

const tellScreens = (call: Names | 'any', by: Ender): boolean => [...screens].filter((screen) => screen(call, by)).length > 0;

/** Opens the screen of an answered call, once the start-up road has led home. */
let openScreen: ((call: PushPayload) => void) | undefined;
/** The call that was answered last, until its screen opens. */
let answered: Names | undefined;
let tellWaiting = (): void => undefined;

/** For the start-up road: an answered call waits for its end. */
export const onWaitingCall = (listener: () => void): void => void (tellWaiting = listener);

/** Takes calls from the moment the app's code runs, with or without screens. */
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
  beforeLogout(endWithSession);
  prepareCallScreen().catch((error: unknown) => console.warn('No call screen', error));
}

/** iOS has shown it already. */
function noteVoipCall({ uuid, callerName, id, property_id, ...call }: VoipCall): void {
  if (call.protocol === 'intercom')
    storeData('VOIP', `VOIP Splash ${JSON.stringify({ uuid, protocol: call.protocol })} ${now('YYYY-MM-DD HH:mm:ss')}`);
  if (uuid) completeVoipCall(uuid);
  // The server may never have heard of the logout.
  const isWanted = (Global.TOKEN || restoreSession()) && !isOver({ uuid });
  if (!isWanted) {
    if (uuid) endCall(uuid);
  } else if (!find({ uuid })) note({ ...call, uuid, caller_name: callerName, drawing_plan_id: id, project_id: property_id });
}

/** Opens answered calls from now on, and one that was answered before and goes on. Returns what ends that with the screens. */
export function followCalls(open: (call: PushPayload) => void): () => void {
  openScreen = open;
  openAnswered();
  return () => {
    if (openScreen === open) openScreen = undefined;
  };
}

function openAnswered(): void {
  const call = answered && find(answered);
  if (!call) return;
  if (!openScreen) return tellWaiting();
  answered = undefined;
  // Nobody talks to two.
  tellScreens('any', 'phone');
  openScreen(call);
}

function actOnCall({ kind, uuid }: CallEvent): void {
  const time = now('YYYY-MM-DD HH:mm:ss');
  if (kind === 'displayed') {
    storeData('IncomingCall', `Incoming Splash  ${time}`);
    // Android takes a moment to begin a call, and can't end it before.
    if (isOver({ uuid })) endCall(uuid);
  } else if (kind === 'answered') {
    storeData('AnswerCall', `CALLING  ${time}`);
    bringToFront();
    answered = { uuid };
    openAnswered();
  } else {
    const call = find({ uuid });
    if (!call) return;
    forget(call);
    // Nobody has declined a call that rang out, and somebody else of the home may talk in it.
    if (!tellScreens(call, 'phone') && kind === 'ended') void requestRejectCall(call);
  }
}

/**
 * Tells the server that the call was declined on the phone's call screen. Once: somebody else of the home may talk in it
 * by the time of a second try. The user is elsewhere by then, and hears nothing of a failure.
 */
async function requestRejectCall({ project_id = '', session_id = '' }: PushPayload): Promise<void> {
  if (!openScreen) await initWithoutScreen();
  Global.INTERNET = await readReachability();
  await callServer({
    ...urgentRequest(Global.INTERCOM_REJECTCALL, { project_id, session_id }),
    rules: { statusCode: 'log', userNotFound: 'message', refusal: 'log', network: 'log' },
    speedNote: ' at requestRejectCall',
  });
}
