import { Global } from '../Global';
import { asText, toLowerCase } from '../helpers/text';
import { asList, sameId, type AppointmentRecord, type Id, type ProjectEntry, type UnitEntry } from '../records';
import { readData, storeData_Encrypt } from '../storage/store';
import { isLiable } from './mayAddIssues';
import { ownProjects } from './ownUnits';

/**
 * The facts of a unit with its project, and the rules that hold for them. The chosen one's stand in `Global`: with
 * them the home, the menu and the lists begin. What belongs to a record takes those of the record's own unit:
 *
 *     private unit = factsOf(this.params.unit_id);
 */

/** The unit's name, or else its block, level and number. */
export function displayName({ name, block, level, unit }: UnitEntry): string {
  // The ground floor may come as the number 0.
  const before = [block, level].map(asText).filter(Boolean);
  return name || before.map((place) => `${place}-`).join('') + asText(unit);
}

/** A unit and its project as the screens take them; the chosen ones when not given. */
export const chosenUnit = ({ UNIT_NAME, UNIT_ID, PROJECT_NAME, PROJECT_ID }: UnitFacts = Global) => ({
  unit_name: UNIT_NAME,
  unit_id: UNIT_ID,
  project_name: PROJECT_NAME,
  project_id: PROJECT_ID,
});

const handedOver = 'handed over';

/** By what the server says of a unit, or of the chosen one. */
export const isHandedOver = (status: string | undefined = Global.HANDED_OVER): boolean => status === handedOver;

/** Before the handover there can be only one appointment for it. */
export const hasHandoverAppointment = (appointments: AppointmentRecord[]): boolean =>
  appointments.some(
    ({ appointment_type, status }) => toLowerCase(appointment_type) === 'handover' && toLowerCase(status) === 'active',
  );

const hasClearanceLetter = (unit: UnitEntry): boolean => String(unit.clearance_letter) === '1';

/** The letter is out, but the keys are not: most of what concerns the unit waits for them. */
export const waitsForKeys = (unit: UnitEntry): boolean => hasClearanceLetter(unit) && !isHandedOver(unit.handover_status ?? '');

/** What the shared record holds of a project. */
export const projectFacts = ({ id, project_name, logo }: ProjectEntry) => ({
  PROJECT_ID: String(id ?? '') as Id,
  PROJECT_NAME: project_name ?? '',
  PROJECT_IMAGE: logo ?? '',
});

/** What the shared record holds of the chosen unit and its project. What their entries lack takes its default. */
export const unitFacts = (project: ProjectEntry, unit: UnitEntry, now = Date.now()) => ({
  ...projectFacts(project),
  UNIT_ID: unit.id ?? '',
  UNIT_NAME: displayName(unit),
  LOT_ID: unit.lot_id ?? '',
  BLN_DLP: isLiable(unit, now),
  CLEARANCE_LETTER: hasClearanceLetter(unit),
  HANDED_OVER: waitsForKeys(unit) ? 'not handed over' : (unit.handover_status ?? ''),
  UNIT_NOT_READY_HANDOVER_MESSAGE: unit.clearance_letter_issuance_message ?? '',
  WATERTEXT: unit.water_text ?? '',
});

export type UnitFacts = ReturnType<typeof unitFacts>;

function chosenFacts(): UnitFacts {
  const { PROJECT_ID, PROJECT_NAME, PROJECT_IMAGE, UNIT_ID, UNIT_NAME, LOT_ID, BLN_DLP, CLEARANCE_LETTER, HANDED_OVER } = Global;
  const { UNIT_NOT_READY_HANDOVER_MESSAGE, WATERTEXT } = Global;
  const project = { PROJECT_ID, PROJECT_NAME, PROJECT_IMAGE };
  const unit = { UNIT_ID, UNIT_NAME, LOT_ID, BLN_DLP, CLEARANCE_LETTER, HANDED_OVER };
  return { ...project, ...unit, UNIT_NOT_READY_HANDOVER_MESSAGE, WATERTEXT };
}

/**
 * The facts of one of the user's units; without an id those of the one that is chosen now, whatever is chosen later. Of
 * a unit that the phone doesn't know there are only the ids.
 */
export function factsOf(unit_id?: Id, project_id?: Id): UnitFacts {
  const isOther = unit_id != null && unit_id !== '' && !sameId(unit_id, Global.UNIT_ID);
  if (!isOther) return chosenFacts();
  for (const project of asList(ownProjects())) {
    const unit = asList(project.unit).find(({ id }) => sameId(id, unit_id));
    if (unit) return unitFacts(project, unit);
  }
  const project = ownProjects()?.find(({ id }) => sameId(id, project_id));
  return unitFacts(project ?? { id: project_id }, { id: unit_id });
}

/** Chooses a unit for the whole app. */
export function chooseUnit(project: ProjectEntry, unit: UnitEntry): void {
  if (!sameId(unit.id, Global.UNIT_ID)) Global.USER_ROLE = '';
  Object.assign(Global, unitFacts(project, unit));
  storeData_Encrypt('LAST_UNIT', String(unit.id));
  checkUserRole(unit);
}

/**
 * Takes up the unit on which the app worked last. Usually a start begins with the first unit (home/unitSelection.ts);
 * but who calls for help from the phone's launcher has no home screen to choose on, and is helped where they were last.
 */
export function chooseLastUnit(): void {
  const last = readData('LAST_UNIT', true);
  if (Global.UNIT_ID || !last) return;
  for (const project of asList(ownProjects())) {
    const unit = asList(project.unit).find(({ id }) => sameId(id, last));
    if (unit) return chooseUnit(project, unit);
  }
}

function roleOf({ representative, joint_unit_owner: joint_owner, unit_owner: owner }: UnitEntry): string | undefined {
  const lists = Object.entries({ representative, joint_owner, owner });
  return lists.find(([, people]) => asList(people).some(({ id }) => sameId(id, Global.USER_ID)))?.[0];
}

/** Notes what the user is to a unit; a unit that doesn't name the user leaves the relation as it was. */
function checkUserRole(unit: UnitEntry): void {
  Global.USER_ROLE = roleOf(unit) ?? Global.USER_ROLE;
}

/** What the user is to one of their units; without an id to the chosen one. */
export function roleIn(unit_id?: Id): string {
  if (!unit_id || sameId(unit_id, Global.UNIT_ID)) return Global.USER_ROLE;
  const units = asList(ownProjects()).flatMap(({ unit }) => asList(unit));
  return roleOf(units.find(({ id }) => sameId(id, unit_id)) ?? {}) ?? '';
}
