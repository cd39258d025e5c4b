import { callServer, mayHaveArrived, type Outcome, type ServerCall } from '../server/call';
import { Global } from '../Global';
import { inTurn } from '../helpers/turns';
import {
  asList,
  newestFirst,
  sameId,
  serverId,
  type AccessItemInfo,
  type CommonAreaPlans,
  type DashboardInfo,
  type DefectMatrix,
  type Id,
  type IssueRecord,
  type UnitInfo,
  type UnitPlan,
} from '../records';
import { readData, readList, readRecord, removeData, storeData, storeData_Encrypt } from '../storage/store';

/**
 * What the server tells of a unit or a project, and what the phone keeps of it for the next look and for
 * the time without a connection. Screens say what they want of whom:
 *
 *     const known = keptData('info', unit_id);
 *     const outcome = await fetchData('info', unit_id, { screen: this, overlay: 'show' });
 *
 * A reply is kept under the id that it was asked for, whatever is chosen by then.
 */
export interface UnitData {
  /**
   * Newest first, as the server has them: what waits on the phone is laid over them by `checkOfflineData`.
   * That there are none is kept too: in a new home without reception it isn't the same as not knowing.
   */
  issues: IssueRecord[];
  dashboard: DashboardInfo;
  info: UnitInfo;
  plan: UnitPlan;
  accessItems: AccessItemInfo;
  // Of a project
  settings: DefectMatrix;
  commonAreas: CommonAreaPlans;
}

export type DataKind = keyof UnitData;

let noteIssues: (issues: IssueRecord[], unit: Id) => Promise<unknown> = async () => undefined;

/** What has to happen to a unit's issues before anybody sees them: the outbox looks there for what has arrived. */
export const beforeIssuesShow = (note: typeof noteIssues): void => void (noteIssues = note);

interface Source<T> {
  path: string;
  /** The name of the store entry; the id follows it. */
  entry: string;
  ofProject?: true;
  /** false: the device description doesn't go with the request. */
  information?: false;
  lists?: 'Data';
  /** What is kept of the reply; everything when not given. */
  read?: (data: unknown) => T | undefined;
}

const sources: { [Kind in DataKind]: Source<UnitData[Kind]> } = {
  issues: {
    path: Global.GET_ISSUES,
    entry: 'ISSUES_',
    lists: 'Data',
    read: (issues) => newestFirst(asList(issues as IssueRecord[])),
  },
  dashboard: { path: Global.DASHBOARD_INFO, entry: 'DASHBOARD_INFO_' },
  info: { path: Global.GET_INFO, entry: 'GENERAL_INFO_', information: false },
  plan: {
    path: Global.GET_LOCATION_BY_UNIT,
    entry: 'PLAN_UNIT_',
    lists: 'Data',
    read: (plans) => asList(plans as UnitPlan[])[0],
  },
  accessItems: { path: Global.ACCESS_ITEM, entry: 'ACCESS_ITEM_' },
  settings: { path: Global.GENERAL_SETTINGS, entry: 'SETTINGS_', ofProject: true },
  commonAreas: { path: Global.GET_COMMONAREA, entry: 'COMMONAREA_', ofProject: true },
};

const readKept = <Kind extends DataKind>(kind: Kind, id: Id): UnitData[Kind] | undefined =>
  (kind === 'issues' ? readList : readRecord)(sources[kind].entry + id) as UnitData[Kind] | undefined;

/** What the phone keeps; nothing when it never had it. That there were no issues says nothing once the first has gone out. */
export function keptData<Kind extends DataKind>(kind: Kind, id: Id): UnitData[Kind] | undefined {
  const kept = readKept(kind, id);
  return Array.isArray(kept) && !kept.length && isOutdated(kind, id) ? undefined : kept;
}

/**
 * Whether a refused list counts as empty: some servers refuse those. Where the phone has had one, be it an empty one, it is
 * another refusal.
 */
export const mayBeEmpty = (kind: DataKind, id: Id): boolean =>
  (kind === 'issues' || kind === 'commonAreas') && !readKept(kind, id);

/** Servers refuse what is empty, or leave it out. */
const holdsNothing = (answer: Outcome<unknown>): boolean => (answer.ok ? !answer.data : answer.why === 'refused');

/** Whether an answer says that there are none, and that still holds: nothing has gone out since it was asked for. */
export const saysNone = (kind: DataKind, id: Id, answer: Outcome<unknown>): boolean =>
  holdsNothing(answer) && mayBeEmpty(kind, id) && !isOutdated(kind, id);

export const forgetData = (kind: DataKind, id: Id): void => removeData(sources[kind].entry + id);

/** Keeps what a reply holds. False when there is no room for it. */
export function keepData<Kind extends DataKind>(kind: Kind, id: Id, data: UnitData[Kind]): boolean {
  const kept = storeData_Encrypt(sources[kind].entry + id, JSON.stringify(data));
  const terms = kind === 'dashboard' && (data as DashboardInfo).access_item_terms_and_condition;
  if (terms) storeData_Encrypt(`POA_TNC_${id}`, terms);
  return kept;
}

/** What was asked for before something changed, or before what is kept now, is old. */
const turns = inTurn();

/**
 * The entry that notes it where what the phone keeps lacks something that has gone to the server since. Each time it holds
 * another mark, by which an answer tells whether it was asked for before.
 */
const outdated = (kind: DataKind, id: Id): string => `OUTDATED_${sources[kind].entry}${id}`;

export const isOutdated = (kind: DataKind, id: Id): boolean => !!readData(outdated(kind, id));

/** Returns what takes that back: nothing has gone there after all. */
export function noteOutdated(kind: DataKind, id: Id): () => void {
  const entry = outdated(kind, id);
  const before = readData(entry);
  const mark = String(Math.random());
  storeData(entry, mark);
  return () => {
    if (readData(entry) === mark) storeData(entry, before);
  };
}

/** Sends what the server's next lists will have, and those that the phone keeps lack until then. */
export async function sendNews<T>(kind: DataKind, ids: Id[], send: () => Promise<Outcome<T>>): Promise<Outcome<T>> {
  const note = () => ids.map((id) => noteOutdated(kind, id));
  // At once: the app may be closed before the answer is there.
  const noted = note();
  const outcome = await send();
  // A list that was asked for meanwhile may lack it, too.
  if (mayHaveArrived(outcome)) note();
  else noted.forEach((takeBack) => takeBack());
  return outcome;
}

/** Changes what the phone keeps, before the server tells of the change. */
export function changeKept<Kind extends DataKind>(kind: Kind, id: Id, change: (data: UnitData[Kind]) => UnitData[Kind]): void {
  const kept = keptData(kind, id);
  if (!kept) return;
  keepData(kind, id, change(kept));
  turns.hasChanged(sources[kind].entry + id);
}

/** Changes an issue in the list that the phone keeps of a unit. */
export function changeKeptIssue(unit: Id, id: Id | undefined, change: (issue: IssueRecord) => IssueRecord): void {
  const isIt = (issue: IssueRecord) => sameId(serverId(issue), id);
  if (!keptData('issues', unit)?.some(isIt)) return;
  changeKept('issues', unit, (issues) => issues.map((issue) => (isIt(issue) ? change(issue) : issue)));
}

/**
 * Asks the server and keeps what it sends. The rest of the call is as for any other; what the error log
 * gets of a failed request names the unit or project.
 */
export async function fetchData<Kind extends DataKind>(
  kind: Kind,
  id: Id,
  call: Partial<ServerCall> = {},
): Promise<Outcome<UnitData[Kind]>> {
  const { path, ofProject, information, lists, read } = sources[kind] as Source<UnitData[Kind]>;
  const isNews = turns.asks(sources[kind].entry + id);
  const mark = readData(outdated(kind, id));
  const fields = { [ofProject ? 'project_id' : 'drawing_plan_id']: id };
  const outcome = await callServer<UnitData[Kind]>({
    path,
    fields,
    information,
    lists,
    report: { os: Global.OS, ...fields },
    ...call,
  });
  const isOld = isOutdated(kind, id) && readData(outdated(kind, id)) !== mark;
  // Then what went out before it was asked for has never arrived.
  if (!isOld && holdsNothing(outcome) && !readKept(kind, id)) removeData(outdated(kind, id));
  if (!outcome.ok) return outcome;
  const data = outcome.data && read ? read(outcome.data) : outcome.data;
  if (!data) return { ...outcome, data };
  if (isOld || !isNews()) return { ...outcome, data: keptData(kind, id) };
  removeData(outdated(kind, id));
  keepData(kind, id, data);
  if (kind === 'issues') await noteIssues(data as IssueRecord[], id);
  return { ...outcome, data };
}
