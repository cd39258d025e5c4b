import { Global } from '@/core/Global';
import { emergencies, isOpen } from '@/core/navigation/openRoute';
import { fetchProjectList } from '@/core/unit/projects';
import { requestGeneralSettings, requestGetUnitPlan, requestUnitInfo } from '@/core/unit/keepForLodging';
import { asList, sameId, type AppUpdateInfo, type Id, type ProjectEntry, type UnitEntry, type UserProfile } from '@/core/records';
import { keepProfile } from '@/core/session/session';
import { mustUpdate, offerUpdate } from '@/core/appUpdates';
import { ownProjects } from '@/core/unit/ownUnits';
import { chooseUnit, displayName, projectFacts, unitFacts, waitsForKeys } from '@/core/unit/chosen';
import { requestAnnouncement, requestRewards } from './loadContents';
import type { Home, HomeState } from './homeState';
import { checkNotification } from './unitOfTappedMessage';
import { processProjectModule } from './tiles';
import { requestDashboardInfo, requestIssues, showStoredUnitData } from './unitFigures';

/** Which unit is chosen: what the project lists, the user's picks and tapped messages say. */

/** What the home itself shows of the chosen unit. */
export function shownOf(unit: UnitEntry) {
  const waits = waitsForKeys(unit);
  const requests = asList(unit.pending_EOT_forms).filter((request) => request.status === 'Pending');
  return {
    strPropertyUnitId: unit.id ?? '',
    strPropertyUnitName: displayName(unit),
    bln_Clearance_Letter: String(unit.clearance_letter) === '1',
    strHandedOverStatus: unit.handover_status ?? '',
    blnReminderEotForm: requests.length > 0,
    arrayEOTForm: requests,
    blnAddIssue: waits,
    blnAccessItem: waits,
    blnMyIssueList: waits,
    blnBillings: waits,
    blnFacilityBooking: waits,
  } satisfies Partial<HomeState>;
}

function selectUnit(home: Home, project: ProjectEntry, unit: UnitEntry): void {
  const known = sameId(unit.id, Global.UNIT_ID) && sameId(unit.id, home.state.strPropertyUnitId);
  if (!known) {
    showStoredUnitData(home, unit.id ?? '');
    // What was open for the unit before is over.
    home.setState({ blnProperty: false, blnEOTForm: false });
  }
  chooseUnit(project, unit);
  home.setState(shownOf(unit));
}

/**
 * Chooses from a project list, the phone's or the server's: the unit of a tapped push message, else the
 * one that was chosen before, else the first there is. False when the list has no such unit; then the
 * choice before it stands.
 */
export function processProject(home: Home, projects: ProjectEntry[]): boolean {
  home.setState({ str_ProjectList: projects });
  // A form in front may still ask whether the message shall lead away from it.
  const { project, unit } = (home.isInFront?.() && checkNotification(projects)) || savedChoice(projects);
  if (project && unit) selectUnit(home, project, unit);
  else if (project) Object.assign(Global, projectFacts(project));
  if (Global.PROJECT_ID) processProjectModule(home);
  return !!unit;
}

export const hasUnits = (projects: ProjectEntry[]): boolean => projects.some(({ unit }) => asList(unit).length);

function savedChoice(projects: ProjectEntry[]): { project?: ProjectEntry; unit?: UnitEntry } {
  if (Global.PROJECT_ID) {
    const project = projects.find(({ id }) => sameId(id, Global.PROJECT_ID));
    return { project, unit: asList(project?.unit).find(({ id }) => sameId(id, Global.UNIT_ID)) };
  }
  const project = projects.find(({ unit }) => asList(unit).length);
  return { project, unit: asList(project?.unit)[0] };
}

/** Who the user is. Owners have a list of units of their own: who has become one since gets that too. */
export async function requestProfile(home: Home): Promise<void> {
  const result = await home.call<UserProfile>({
    path: Global.PROFILE,
    rules: { offline: 'silent', statusCode: 'alert', versions: 'always', refusal: 'silent', network: 'silent' },
  });
  if (!result.ok || !result.data) return;
  const role = Global.ROLE_USER;
  keepProfile(result.data);
  if (role !== Global.ROLE_USER) await home.ask(requestProjectList);
}

export async function requestProjectList(home: Home): Promise<void> {
  const role = Global.ROLE_USER;
  const result = await fetchProjectList({ screen: home });
  // Without a new list the choice stands as it is.
  if (role !== Global.ROLE_USER) return;
  if (!result.ok) {
    // Some servers refuse an empty list so; others say why somebody has no access.
    if (result.why === 'refused' && !ownProjects()?.length) home.setState({ blnNoUnits: true, strNoUnits: result.message });
    return;
  }
  runChecking(result.appData);
  // A reply that names no units takes none away; who had none has none.
  if (!result.data && home.state.str_ProjectList.length) return;
  const projects = asList(result.data);
  dropLostUnit(home, projects);
  home.setState({ blnNoUnits: !hasUnits(projects), strNoUnits: '' });
  if (!projects.length) {
    Global.LOGOUT_LABEL = false;
    return home.setState({ str_ProjectList: [] });
  }
  const chosen = processProject(home, projects);
  if (chosen) void requestGeneralSettings(Global.PROJECT_ID);
  await home.ask(...(chosen ? [requestDashboardInfo, requestIssues] : []), requestAnnouncement, requestRewards);
  if (!chosen) return;
  const unit = Global.UNIT_ID;
  void requestGetUnitPlan(unit).then(() => requestUnitInfo(unit));
}

/** The forced or else the optional update prompt, when the reply's versions ask for one. The list goes on behind it. */
function runChecking(versions: Partial<AppUpdateInfo>): void {
  if (!mustUpdate(versions)) void offerUpdate(versions);
}

/** A unit that is no longer the user's makes room for the first one there is; but not during an alarm, which names it. */
function dropLostUnit(home: Home, projects: ProjectEntry[]): void {
  if (projects.some(({ unit }) => asList(unit).some(({ id }) => sameId(id, Global.UNIT_ID))) || emergencies.some(isOpen)) return;
  Object.assign(Global, unitFacts({ id: '' }, {}), { PROJECT_MODULE: [], BLN_SECURITYALERT: false });
  home.setState({ ...shownOf({}), blnEOTForm: false, arr_project_module: [] });
}

/** A pick in the Select Property sheet: it counts at once, and its data follows. */
export function clickUnitSelected(home: Home, unitId: Id, projectId: Id): void {
  const project = home.state.str_ProjectList.find(({ id }) => sameId(id, projectId));
  const unit = asList(project?.unit).find(({ id }) => sameId(id, unitId));
  if (project && unit) selectUnit(home, project, unit);
  processProjectModule(home);
  home.setState({ blnProperty: false });
  if (!Global.INTERNET) return;
  home.load(() => home.ask(requestDashboardInfo, requestIssues, requestProjectList, requestAnnouncement, requestRewards));
}
