import { dialogsHere } from '../dialogs';
import { Global } from '../Global';
import { instant } from '../helpers/dates';
import { asList, sameId, type AppointmentRecord, type ProjectEntry, type UnitEntry } from '../records';
import { readData, storeData_Encrypt } from '../storage/store';
import { ownProjects } from './own';

/** The chosen project and unit, on which every part of the app works, and the rules that hold for them. */

/** The unit's name, or else its block, level and number. */
export function displayName({ name, block, level, unit }: UnitEntry): string {
  return name || (block ? `${block}-` : '') + (level ? `${level}-` : '') + (unit ?? '');
}

/** The chosen project and unit as the screens take them. */
export const chosenUnit = () => ({
  unit_name: Global.UNIT_NAME,
  unit_id: Global.UNIT_ID,
  project_name: Global.PROJECT_NAME,
  project_id: Global.PROJECT_ID,
});

export const isHandedOver = (): boolean => Global.HANDED_OVER === 'handed over';

/** Whether the server can be worked with. On a poor line the app works offline by itself. */
export const isOnline = (): boolean => Global.INTERNET && !Global.OFFLINE_MODE;

/** Before the handover there can be only one appointment for it. */
export const hasHandoverAppointment = (appointments: AppointmentRecord[]): boolean =>
  appointments.some(
    ({ appointment_type, status }) => appointment_type?.toLowerCase() === 'handover' && status?.toLowerCase() === 'active',
  );

/** Whether issues can be added to the chosen unit. If not, the user is told. */
export function mayAddIssues(): boolean {
  if (!Global.BLN_DLP) dialogsHere().alertDialog('Alert', 'You are not allowed to do this action as DLP is expired.', 'OK');
  return Global.BLN_DLP;
}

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

const hasClearanceLetter = (unit: UnitEntry): boolean => String(unit.clearance_letter) === '1';

/** The letter is out, but the keys are not: most of what concerns the unit waits for them. */
export const waitsForKeys = (unit: UnitEntry): boolean => hasClearanceLetter(unit) && unit.handover_status !== 'handed over';

/** What the shared record holds of a project. */
export const projectFacts = ({ id, project_name, logo }: ProjectEntry) => ({
  PROJECT_ID: String(id),
  PROJECT_NAME: project_name ?? '',
  PROJECT_IMAGE: logo ?? '',
});

/** What the shared record holds of the chosen unit and its project. What their entries lack takes its default. */
export const unitFacts = (project: ProjectEntry, unit: UnitEntry, now = Date.now()) => ({
  ...projectFacts(project),
  UNIT_ID: unit.id,
  UNIT_NAME: unit.name ?? '',
  LOT_ID: unit.lot_id ?? '',
  BLN_DLP: isLiable(unit, now),
  CLEARANCE_LETTER: hasClearanceLetter(unit),
  HANDED_OVER: waitsForKeys(unit) ? 'not handed over' : (unit.handover_status ?? ''),
  UNIT_NOT_READY_HANDOVER_MESSAGE: unit.clearance_letter_issuance_message ?? '',
  WATERTEXT: unit.water_text ?? '',
});

/** Chooses a unit for the whole app. */
export function chooseUnit(project: ProjectEntry, unit: UnitEntry): void {
  if (!sameId(unit.id, Global.UNIT_ID)) Global.USER_ROLE = '';
  Object.assign(Global, unitFacts(project, unit));
  storeData_Encrypt('LAST_UNIT', String(unit.id));
  checkUserRole(unit);
}

/**
 * Takes up the unit on which the app worked last. Usually a start begins with the first unit; but who calls
 * for help from the phone's launcher has no home screen to choose on, and is helped where they were last.
 */
export function chooseLastUnit(): void {
  const last = readData('LAST_UNIT', true);
  if (Global.UNIT_ID || !last) return;
  for (const project of asList(ownProjects())) {
    const unit = project.unit?.find(({ id }) => sameId(id, last));
    if (unit) return chooseUnit(project, unit);
  }
}

/** Notes what the user is to a unit; a unit that doesn't name the user leaves the relation as it was. */
function checkUserRole(unit: UnitEntry): void {
  const lists = { representative: unit.representative, joint_owner: unit.joint_unit_owner, owner: unit.unit_owner };
  const role = Object.entries(lists).find(([, people]) => asList(people).some(({ id }) => sameId(id, Global.USER_ID)));
  if (role) Global.USER_ROLE = role[0];
}
