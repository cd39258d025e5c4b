import { Global } from '@/core/Global';
import { checkUserRole, fetchProjectList, requestGeneralSettings, requestGetUnitPlan } from '@/core/server/projectData';
import { asList, sameId, type AppUpdateInfo, type Id, type ProjectEntry, type UnitEntry } from '@/core/records';
import { mustUpdate, offerUpdate } from '@/core/session/updates';
import { requestAnnouncement, requestRewards } from './contents';
import type { HomeScreen } from './HomeScreen';
import { checkNotification } from './push';
import { processProjectModule } from './tiles';
import { requestDashboardInfo, requestIssues, showStoredUnitData } from './unitData';

/**
 * The choice of a project and a unit, on which every part of the app works. All that follows from it
 * is derived in one step from the chosen entries; what they lack takes its default.
 */

/** An instant: a date without a time of day is midnight UTC. A text that is no date is before and after nothing. */
const instant = (text: string | undefined) => Date.parse((text ?? '').replace(' ', 'T'));

/**
 * Whether the owner may add issues: the defect-liability period runs, or an extension that counts for
 * this owner. A unit without all of its dates and marks has no such period.
 */
function isLiable(unit: UnitEntry, now: number): boolean {
  const { dlp_status, dlp_start_date, dlp_expiry_date, dlp_extend_date, dlp_post_end_date } = unit;
  const { owner_add_issue_dlp, owner_add_issue_post_dlp } = unit;
  const dates = [dlp_start_date, dlp_expiry_date, dlp_extend_date, dlp_post_end_date];
  if ([dlp_status, owner_add_issue_dlp, owner_add_issue_post_dlp, ...dates].some((field) => field == null)) return false;
  return (
    Number(dlp_status) !== 0 &&
    instant(dlp_start_date) <= now &&
    (instant(dlp_expiry_date) > now ||
      (Number(owner_add_issue_dlp) === 1 && instant(dlp_extend_date) > now) ||
      (Number(owner_add_issue_post_dlp) === 1 && instant(dlp_post_end_date) > now))
  );
}

/** The unit's name, or else its block, level and number. */
export function displayName({ name, block, level, unit }: UnitEntry): string {
  return name || (block ? `${block}-` : '') + (level ? `${level}-` : '') + (unit ?? '');
}

/** What the shared record holds of a project. */
const projectFacts = ({ id, project_name, logo }: ProjectEntry) => ({
  PROJECT_ID: String(id),
  PROJECT_NAME: project_name ?? '',
  PROJECT_IMAGE: logo ?? '',
});

/** Everything that follows from choosing a unit. */
export function unitFacts(project: ProjectEntry, unit: UnitEntry, now = Date.now()) {
  const letter = String(unit.clearance_letter) === '1';
  const status = unit.handover_status ?? '';
  // The letter is out, but the keys are not: these tiles refuse until the handover.
  const waits = letter && status !== 'handed over';
  const requests = asList(unit.pending_EOT_forms).filter((request) => request.status === 'Pending');
  return {
    global: {
      ...projectFacts(project),
      UNIT_ID: unit.id,
      UNIT_NAME: unit.name ?? '',
      LOT_ID: unit.lot_id ?? '',
      BLN_DLP: isLiable(unit, now),
      CLEARANCE_LETTER: letter,
      HANDED_OVER: waits ? 'not handed over' : status,
      UNIT_NOT_READY_HANDOVER_MESSAGE: unit.clearance_letter_issuance_message ?? '',
      WATERTEXT: unit.water_text ?? '',
    },
    state: {
      strPropertyUnitId: unit.id,
      strPropertyUnitName: displayName(unit),
      bln_Clearance_Letter: letter,
      strHandedOverStatus: status,
      str_DLPStartDate: unit.dlp_start_date ?? '',
      str_DLPExpiryDate: unit.dlp_expiry_date ?? '',
      blnReminderEotForm: requests.length > 0,
      arrayEOTForm: requests,
      blnAddIssue: waits,
      blnAccessItem: waits,
      blnMyIssueList: waits,
      blnBillings: waits,
      blnFacilityBooking: waits,
    },
  };
}

function selectUnit(screen: HomeScreen, project: ProjectEntry, unit: UnitEntry): void {
  const { global, state } = unitFacts(project, unit);
  if (!sameId(unit.id, Global.UNIT_ID)) showStoredUnitData(screen, unit.id);
  Object.assign(Global, global);
  checkUserRole(unit);
  screen.setState(state);
}

/**
 * Chooses from a project list, the phone's or the server's: the unit of a tapped push message, else the
 * one that was chosen before, else the first there is. False when the list has no such unit; then the
 * choice before it stands.
 */
export function processProject(screen: HomeScreen, projects: ProjectEntry[]): boolean {
  screen.setState({ str_ProjectList: projects });
  const { project, unit } = checkNotification(projects) ?? savedChoice(projects);
  if (project && unit) selectUnit(screen, project, unit);
  else if (project) Object.assign(Global, projectFacts(project));
  if (Global.PROJECT_ID) processProjectModule(screen);
  return !!unit;
}

function savedChoice(projects: ProjectEntry[]): { project?: ProjectEntry; unit?: UnitEntry } {
  if (Global.PROJECT_ID) {
    const project = projects.find(({ id }) => sameId(id, Global.PROJECT_ID));
    return { project, unit: project?.unit?.find(({ id }) => sameId(id, Global.UNIT_ID)) };
  }
  const project = projects.find(({ unit }) => unit?.length);
  return { project, unit: project?.unit?.[0] };
}

export async function requestProjectList(screen: HomeScreen): Promise<void> {
  const result = await fetchProjectList({ screen });
  // Without a new list the choice stands as it is.
  if (!result.ok) return;
  runChecking(result.appData);
  const projects = asList(result.data);
  if (screen.state.blnFirstLoad) dropLostUnit(screen, projects);
  if (!projects.length) {
    Global.LOGOUT_LABEL = false;
    return screen.setState({ str_ProjectList: [] });
  }
  const chosen = processProject(screen, projects);
  if (chosen) void requestGeneralSettings(Global.PROJECT_ID);
  await screen.ask(...(chosen ? [requestDashboardInfo, requestIssues] : []), requestAnnouncement, requestRewards);
  if (chosen) void requestGetUnitPlan(Global.UNIT_ID);
}

/** The forced or else the optional update prompt, when the reply's versions ask for one. The list goes on behind it. */
function runChecking(versions: Partial<AppUpdateInfo>): void {
  if (!mustUpdate(versions)) offerUpdate(versions);
}

/**
 * The start chooses from the list that the phone keeps. A unit that the user has lost since then is
 * given up with the first list of the server.
 */
function dropLostUnit(screen: HomeScreen, projects: ProjectEntry[]): void {
  if (projects.some(({ unit }) => unit?.some(({ id }) => sameId(id, Global.UNIT_ID)))) return;
  Object.assign(Global, projectFacts({ id: '' }), { UNIT_ID: '', UNIT_NAME: '', PROJECT_MODULE: [], BLN_SECURITYALERT: false });
  screen.setState({ arr_project_module: [] });
}

/** A pick in the Select Property sheet: it counts at once, and its data follows. */
export function clickUnitSelected(screen: HomeScreen, unitId: Id, projectId: Id): void {
  const project = screen.state.str_ProjectList.find(({ id }) => sameId(id, projectId));
  const unit = project?.unit?.find(({ id }) => sameId(id, unitId));
  if (project && unit) selectUnit(screen, project, unit);
  processProjectModule(screen);
  screen.setState({ blnProperty: false });
  if (!Global.INTERNET) return;
  screen.load(() => screen.ask(requestDashboardInfo, requestIssues, requestProjectList, requestAnnouncement, requestRewards));
}
