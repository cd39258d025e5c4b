import { knownList, withoutNulls } from '../withoutNulls';
import { appDialogs, type Dialogs } from '../dialogs';
import { Global } from '../Global';
import type { AppUpdateInfo } from '../records';
import { saysExpired } from '../session/expiry';
import { sessionMark } from '../session/sessionMark';
import type { Waiting } from '../sharedOverlay';
import { failureCode, judge, noInternet, tellNetworkFailure } from './failures';
import { policies, type Policy } from './policies';
import { onlyReads } from './endpoints';
import { allFields, fetchTimeout, jsonRequest, LineLost, multipartRequest, withToken, type Fields } from './request';

/**
 * One server call: it builds the request, holds the screen's overlay up as long as asked and tests the
 * reply in the one order that holds for all endpoints. What differs between screens is the policy.
 */

export interface AppData extends Partial<AppUpdateInfo> {
  status?: string;
  message?: string;
  error_code?: number;
}

export interface Reply<T> {
  status_code?: number;
  message?: string;
  AppData?: AppData;
  Data?: T;
}

/** What a call needs to know of the screen that makes it. */
export interface CallingScreen extends Pick<Dialogs, 'alertDialog'> {
  /** The screen was left: its late failures show nothing. */
  readonly gone: boolean;
  /** Puts its loading overlay up. The returned function ends it. */
  showOverlay(waiting?: Waiting): () => void;
  /** Who asks. A press always hears what became of it; what a page asks for by itself fails in silence, and the page says what is missing. */
  askedBy?: 'press' | 'page';
  isInFront?(): boolean;
}

export interface ServerCall {
  /** The endpoint, as in `Global.GET_ISSUES`. */
  path: string;
  base?: string;
  /** false: no token is sent; a text: that token instead of the session's. */
  token?: false | string;
  /** The reply may end the session although no token was sent. */
  endsSession?: true;
  /** The members of `data` besides the device fields. A list is sent as `data` itself. */
  fields?: Fields | unknown[];
  /** What `os` holds: the system's code, the device's id, or no such member. */
  os?: 'OS' | 'IMEI' | false;
  /** Whether the device description goes with the fields. */
  information?: boolean;
  form?: 'json' | 'multipart' | 'bare' | 'none';
  /** `Data` is a list, or these members of it are. A reply with something else in that place can't be read. */
  lists?: 'Data' | string[];
  /** `Data` stays as it came, `null`s included: the server gets its records back whole. Pages read them `withoutNulls`. */
  asReceived?: true;
  /** The endpoint answers with `success` and `message` alone, without `AppData`. */
  plainReply?: true;
  policy?: Policy;
  /** Single rules that differ from the policy. */
  rules?: Partial<Policy>;
  /**
   * The screen's loading overlay is up until the reply has been handled. What the page loads for itself locks nobody in:
   * 'while reading' it gives way to the page's own waiting state after some seconds. What a press has to read first stands
   * in `readFirst`.
   */
  overlay?: 'show' | 'while reading';
  screen?: CallingScreen;
  /** What the error log gets of the request: some values, or all its fields; `os` when not given. */
  report?: Record<string, unknown> | 'fields';
  /** Follows the speed in the alert and in the log, as " at requestIssues"; it may tell the failure. */
  speedNote?: string | ((failure: string) => string);
  /** What the user is told when the session is over; "Session Expired." when not given. */
  expired?: string;
  /** The text that a refusal's alert shows in place of the server's message. */
  refusalText?: (message: string) => string;
  /** Looks at a reply before its status is tested; true ends the call there (a forced update). */
  gate?: (appData: AppData) => boolean;
}

export interface Refused<T> {
  ok: false;
  /**
   * offline: nothing was sent; failed: a `status_code`; expired: the session is over; refused: the
   * server said no, which tells nothing of what it has: a list may be empty or withheld, and pages show it
   * by `listAfter`; network: no readable reply; stopped: the gate ended the call; superseded: the
   * session of the request has ended since, so its reply must change nothing.
   */
  why: 'offline' | 'failed' | 'maintenance' | 'expired' | 'refused' | 'network' | 'stopped' | 'superseded';
  /** The server's message, or that of the failure. */
  message: string;
  code?: number;
  reply?: Reply<T>;
}

export type Outcome<T> = { ok: true; data: T | undefined; appData: AppData; reply: Reply<T> } | Refused<T>;

/**
 * Whether the server took what was sent, whoever is signed in by now. The upload of the queue marks
 * its rows by this: a row that the server has must not be sent again.
 */
export const wasTaken = ({ reply }: Outcome<unknown>): boolean => reply?.AppData?.status === 'success';

export type Fate = 'taken' | 'refused' | 'unsent' | 'unanswered';

/**
 * What became of something that was sent. Whoever comes with an old session or in maintenance is turned away at the door: that
 * counts as not sent.
 */
export function fateOf(outcome: Outcome<unknown>): Fate {
  if (wasTaken(outcome)) return 'taken';
  if (outcome.ok) return 'unanswered';
  const { why, code = 0, message } = outcome;
  if (['offline', 'maintenance', 'expired'].includes(why) || saysExpired(message)) return 'unsent';
  return why === 'refused' || (why === 'failed' && code < 500) ? 'refused' : 'unanswered';
}

export const mayHaveArrived = (outcome: Outcome<unknown>): boolean => ['taken', 'unanswered'].includes(fateOf(outcome));

export async function callServer<T = unknown>(asked: ServerCall): Promise<Outcome<T>> {
  const askedBy = asked.overlay === 'show' ? 'press' : asked.screen?.askedBy;
  const call = askedBy === 'page' ? silently(asked) : asked;
  const policy: Policy = {
    ...(askedBy === 'press' && { empty: 'refusal' }),
    ...(call.policy ?? policies.standard),
    ...call.rules,
  };
  const { screen } = call;
  if (!Global.INTERNET && policy.offline !== 'send') {
    if (policy.offline === 'alert') noInternet(screen ?? appDialogs);
    return { ok: false, why: 'offline', message: '' };
  }
  const waiting = call.overlay === 'while reading' ? 'page' : true;
  const endOverlay = (call.overlay && screen?.showOverlay(waiting)) ?? (() => undefined);

  const session = sessionMark();
  const token = call.token ?? Global.TOKEN;
  const superseded = () => token !== false && session !== sessionMark();
  const isWanted = stillWaits(asked, askedBy);
  const address = (call.base ?? Global.LINK) + call.path;
  let reply: Reply<T> | undefined;
  try {
    const request = { ...(await build(call)), endsWithLine: onlyReads(call.path) };
    const response = await fetchTimeout(token === false ? address : withToken(address, token), request);
    const { Data, ...rest } = (response.json() ?? {}) as Reply<T>;
    reply = { ...withoutNulls(rest), Data: (call.asReceived ? Data : withoutNulls(Data)) ?? undefined };
    // What refuses everything may stand before the endpoint, and speak as usual.
    if (call.plainReply && (!reply.AppData || 'success' in reply)) reply = withAppData(reply);
    if (!isReadable(reply, policy) || !hasLists(reply, call)) throw new Error('Unreadable reply');
  } catch (error) {
    if (error instanceof LineLost) {
      endOverlay();
      if (askedBy === 'press' && policy.offline !== 'silent') noInternet(screen ?? appDialogs);
      return { ok: false, why: superseded() ? 'superseded' : 'offline', message: '' };
    }
    const message = error instanceof Error ? error.message : String(error);
    await tellNetworkFailure(call, policy, message, endOverlay, () => superseded() || !isWanted());
    return { ok: false, why: superseded() ? 'superseded' : 'network', message, reply };
  }
  endOverlay();
  if (superseded()) return { ok: false, why: 'superseded', message: '', reply };
  return judge(reply, call, policy, session);
}

const lastReads = new WeakMap<CallingScreen, Map<string, object>>();

/**
 * Whether a page still waits for what it reads: it is in front, and hasn't asked for the same again since. Else nobody needs
 * to hear that the request was lost, unless somebody has pressed something for it: they read it when they are back.
 */
function stillWaits({ screen, path }: ServerCall, askedBy: CallingScreen['askedBy']): () => boolean {
  if (!screen || !onlyReads(path)) return () => true;
  const reads = lastReads.get(screen) ?? new Map<string, object>();
  const mark = {};
  lastReads.set(screen, reads.set(path, mark));
  return () => askedBy === 'press' || (reads.get(path) === mark && screen.isInFront?.() !== false);
}

const silently = ({ screen, rules, ...call }: ServerCall): ServerCall => ({
  ...call,
  screen: screen && { gone: screen.gone, showOverlay: (waiting) => screen.showOverlay(waiting), alertDialog: () => undefined },
  rules: { ...rules, network: 'silent' },
});

async function build(call: ServerCall) {
  const { form = 'json' } = call;
  if (form === 'none') return jsonRequest();
  if (Array.isArray(call.fields)) return jsonRequest({ data: call.fields });
  const fields = allFields(call);
  if (form === 'multipart') return multipartRequest(fields);
  return jsonRequest(form === 'bare' ? fields : { data: fields });
}

/** A reply that is no record, or has neither a code nor `AppData`, can't be read. */
const isReadable = (reply: Reply<unknown> | null, policy: Policy): boolean =>
  typeof reply === 'object' && !!reply && (!!failureCode(reply, policy) || !!reply.AppData);

/** What isn't known is no empty list: bills that can't be read aren't "no bills". A refusal has none, and says why. */
function hasLists({ AppData, Data }: Reply<unknown>, { lists }: ServerCall): boolean {
  if (!lists || !Data || AppData?.status !== 'success') return true;
  if (lists === 'Data') return !!knownList(Data as []);
  return typeof Data === 'object' && lists.every((name) => !!knownList((Data as Record<string, []>)[name] ?? undefined));
}

/** The usual form of a reply that only says whether it worked. */
function withAppData<T>(reply: Reply<T> & { success?: boolean }): Reply<T> {
  return { AppData: { status: reply?.success === true ? 'success' : 'failed', message: reply?.message } };
}
