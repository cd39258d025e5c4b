import { toLowerCase } from '@/core/helpers/text';
import { Global } from '@/core/Global';
import { asList, createdTime, sameId, type DashboardInfo, type Id, type IssueRecord } from '@/core/records';
import { awaitsRating } from '@/defects/awaitsRating';
import { hasHandoverAppointment } from '@/core/unit/chosen';
import { fetchData, isOutdated, keptData, saysNone } from '@/core/unit/data';
import { ownUnits } from '@/core/unit/ownUnits';
import { getDeviceInfo } from '@/core/server/request';
import type { Home } from './homeState';
import { remindToRate } from './reminders';
import { noUnitData, type UnitFigures } from './homeState';

/**
 * The dashboard and the issues of the chosen unit. Replies are kept under the
 * key of the unit that they were asked for; only those of the unit that is chosen now are shown.
 */

const isShown = (home: Home, unitId: Id) => !home.gone && sameId(unitId, Global.UNIT_ID);

/**
 * The unit's reminders and counters are old: they were due without a connection, no answer came, or an appointment was made
 * just before the line went.
 */
export const hasOldFigures = ({ state }: Home): boolean => state.blnKept || isOutdated('dashboard', Global.UNIT_ID);

export async function requestDashboardInfo(home: Home): Promise<void> {
  const unitId = Global.UNIT_ID;
  if (!unitId) return;
  const result = await fetchData('dashboard', unitId, {
    screen: home,
    rules: { offline: 'silent', versions: 'never', refusal: 'silent', network: 'log' },
    report: { os: Global.OS, drawing_plan_id: unitId, information: getDeviceInfo() },
    speedNote: ' at requestDashboardInfo',
  });
  if (!result.ok || !isShown(home, unitId)) return;
  // Of a new unit the server may know nothing yet.
  if (result.data || home.state.intAppt === undefined) showDashboard(home, result.data ?? {});
  home.setState({ blnKept: false });
}

function showDashboard(home: Home, dashboard: DashboardInfo): void {
  const shown = readDashboard(dashboard, home.state.strPendingAccessReminder);
  Object.assign(Global, { MAKEAPPTH: shown.bln_Block_MakeAppointment_Handover, MAKEAPPTJ: false });
  home.setState(shown);
}

/**
 * What the user has just settled on another screen is no longer due: the phone knows it before the server tells. Without a
 * connection what was due yesterday may have been settled since, and stays hidden.
 */
export function showSettled(home: Home): void {
  const dashboard = (Global.INTERNET || !home.state.blnKept) && keptData('dashboard', Global.UNIT_ID);
  if (dashboard) showDashboard(home, dashboard);
}

/** What the reminders and tiles show of a dashboard. */
export function readDashboard(dashboard: DashboardInfo, reminderBefore: string) {
  const appointments = asList(dashboard.appointment);
  const ofType = (type: string) => appointments.filter((each) => toLowerCase(each.appointment_type) === type);
  const status = (each: (typeof appointments)[number]) => toLowerCase(each.status);
  const covered = ofType('rectification')
    .filter((each) => status(each) !== 'cancelled')
    .reduce((sum, { issues }) => sum + asList(issues).length, 0);
  const waiting = Number(dashboard.pa_count ?? 0);
  const toSign = Number(dashboard.poa_count ?? 0);
  return {
    bln_ReminderPA: waiting > 0 && waiting !== covered,
    strPendingAccessReminder: dashboard.access_item_message || reminderBefore,
    intPOACount: toSign,
    bln_POASignOff: toSign > 0,
    bln_Block_MakeAppointment_Handover: hasHandoverAppointment(appointments),
    bln_Block_MakeAppointment_JointInspection: false,
    // The count may come as a text, and "0" is none.
    blnWarningInvoice: Number(dashboard.invoice_count ?? 0) > 0,
    invoiceCount: dashboard.invoice_count ?? '',
    intAppt: appointments.length,
  } satisfies Partial<UnitFigures>;
}

export async function requestIssues(home: Home): Promise<void> {
  const unitId = Global.UNIT_ID;
  if (!unitId) return;
  const isByItself = home.askedBy === 'page';
  const result = await fetchData('issues', unitId, {
    screen: home,
    // Without a connection the home tells so once, whatever it was about to ask for.
    rules: { offline: 'silent', versions: 'always', refusal: 'silent' },
    speedNote: ' at requestIssues',
  });
  if (saysNone('issues', unitId, result) && isShown(home, unitId)) home.setState(countIssues([]));
  if (!result.ok) {
    if (isByItself || result.why !== 'refused' || !result.message) return;
    // Of a unit that is no longer the user's nobody has to hear: the list of units says so.
    return void home.askForUnits().then(() => {
      const isOwn = ownUnits(Global.PROJECT_ID).some((id) => sameId(id, unitId));
      if (isOwn && isShown(home, unitId)) home.alertDialog('Alert', `${result.message}requestIssues`);
    });
  }
  if (!result.data || !isShown(home, unitId)) return;
  const counts = countIssues(result.data);
  home.setState(counts);
  remindToRate(home, unitId, counts.intRatingIssueCount);
}

/** Of the present week: the app may have been open for days. */
function countIssues(issues: IssueRecord[]) {
  const { from, until } = weekOf(new Date());
  const isOfWeek = (issue: IssueRecord) => createdTime(issue) >= from && createdTime(issue) < until;
  return { intIssueCount: issues.filter(isOfWeek).length, intRatingIssueCount: issues.filter(awaitsRating).length };
}

/**
 * What shows of a unit until its replies are there: what the phone keeps of it. Without a connection
 * its figures stand, but nothing is said to be due that may have been settled since.
 */
export function showStoredUnitData(home: Home, unitId: Id): void {
  const dashboard = keptData('dashboard', unitId);
  const shown = dashboard ? { ...noUnitData, ...readDashboard(dashboard, noUnitData.strPendingAccessReminder) } : noUnitData;
  Object.assign(Global, { MAKEAPPTH: shown.bln_Block_MakeAppointment_Handover, MAKEAPPTJ: false });
  home.setState(shown);
  if (!Global.INTERNET) home.setState({ bln_ReminderPA: false, blnWarningInvoice: false, bln_POASignOff: false });
  // A phone may take a second to read many issues: they are counted once the unit shows.
  home.after(50, () => countStoredIssues(home, unitId));
}

function countStoredIssues(home: Home, unitId: Id): void {
  if (!isShown(home, unitId) || home.state.intIssueCount !== undefined) return;
  const issues = keptData('issues', unitId);
  if (issues) home.setState(countIssues(issues));
}

/** The Monday of a day's week, and the Monday after it. */
export function weekOf(date: Date): { from: number; until: number } {
  const monday = date.getDate() - ((date.getDay() + 6) % 7);
  const start = (day: number) => new Date(date.getFullYear(), date.getMonth(), day).getTime();
  return { from: start(monday), until: start(monday + 7) };
}
