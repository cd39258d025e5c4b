import type { RouteName } from '@/core/navigation/routeTable';
import { getLanguage } from '@/core/getLanguage';
import { Global, isLumo } from '@/core/Global';
import { chosenUnit, isHandedOver } from '@/core/unit/chosen';
import { mayAddIssues } from '@/core/unit/mayAddIssues';
import type { IconName } from '@/kit';
import { openWebAddress } from '@/core/helpers/webAddress';
import { isIOS } from '@/core/phone/phone';
import { asList, sameId, type HomeTile, type TileKey } from '@/core/records';
import type { Home, TileGates } from './homeState';
import { hasOldFigures, requestDashboardInfo } from './unitFigures';
import type { ModuleKey } from './clientModules';

/** The doors into the features of the chosen unit: which there are, and what a tap on each does. */

export interface TileSource {
  signedIn: boolean;
  /** "Owner", "Resident" or "Tenant" */
  role: string;
  lumo: boolean;
  /** The modules of the chosen project. */
  modules: ModuleKey[];
}

type Kind = Omit<HomeTile, 'id'>;

/** A tile without a name has a row in the side menu alone; one without a label there has no such row. */
const kind = (key: TileKey, name: string, icon: IconName, screen: RouteName | '', name_sidemenu = name): Kind => ({
  key,
  name,
  icon,
  icon_sidemenu: icon,
  screen,
  name_sidemenu,
});

const inbox = kind('inbox', 'Inbox', 'inbox', 'InboxScreen');
const notices = kind('notices', 'Community Notice', 'announcement', 'CommunityNoticeScreen');
const property = kind('property', 'Property Info', 'home', 'MyPropertyDetailsScreen', 'My Property');
const appointment = kind('appointment', 'Make Appt.', 'calendar', 'AppointmentScreen', 'My Appointment');
const addIssue = kind('addIssue', 'Add Issue', 'addIssue', '', '');
const issues = kind('issues', 'My Issue List', 'list', 'IssueListScreen', 'Issue Management');
const accessItem = kind('accessItem', 'Access Item', 'key', 'AccessItemScreen', '');
const visitors = kind('visitors', 'Manage Visitor', 'visitor', 'VisitorManagementScreen', 'Visitor Management');
const facilities = kind('facilities', 'Facility Booking', 'facility', 'FacilityBookingScreen');
const progress = kind('progress', 'Project Progress', 'progress', 'ProjectProgressMainScreen');
const medicalCall = kind('medicalCall', 'Medical SOS', 'medicalCall', 'MedicalCallScreen', '');
const thirdParty = kind('thirdParty', '3rd Party Link', 'link', 'ThirdPartyScreen');

const numbered = (...kinds: [id: number, kind: Kind][]): HomeTile[] => kinds.map(([id, each]) => ({ id, ...each }));

const household = numbered([0, inbox], [1, notices], [2, property], [3, visitors], [4, facilities], [5, progress]);
const owner = numbered([0, inbox], [2, property], [3, appointment], [4, addIssue], [5, issues], [6, accessItem]);
const others = numbered([0, inbox], [1, notices]);

/** What a module of the project adds; without a fixed place it stands where the server numbers it. */
const ofModule: Record<string, { kinds: Kind[]; id?: number }> = {
  'visitor-management': { kinds: [visitors] },
  'e-users': { kinds: [kind('users', 'eUsers', 'users', 'EusersMainScreen')] },
  facilityV2: { kinds: [facilities] },
  billing: { kinds: [kind('billings', 'Billings', 'bill', 'BillingManagementScreen')] },
  intercom: { kinds: [kind('intercom', '', 'intercom', 'IntercomListScreen', 'Intercom')] },
  medora: {
    kinds: [medicalCall, kind('medical', 'Medical', 'medical', '', ''), kind('smartHome', 'Smart Home', 'smartHome', '', '')],
  },
  'e-form': { kinds: [kind('eForm', 'e-Form', 'form', 'EformMainScreen')] },
  'project-progress': { kinds: [progress] },
  'community-notice': { kinds: [notices], id: 1 },
  'medical-sos': { kinds: [medicalCall], id: 98 },
  'medical-checkup': { kinds: [kind('medicalCheckUp', 'Medical Check-Up', 'medical', 'MedicalNomineeListScreen', '')], id: 99 },
};

/** The tiles of the chosen project for this user, in their order, and whether it has a security alert. */
export function buildTiles({ signedIn, role, lumo, modules }: TileSource): { tiles: HomeTile[]; securityAlert: boolean } {
  if (signedIn && (role === 'Resident' || role === 'Tenant')) return { tiles: household, securityAlert: false };
  const tiles = [
    ...(signedIn && role === 'Owner' ? owner : others),
    ...modules.flatMap((module) => {
      const added = ofModule[module.name];
      return (added?.kinds ?? []).map((each) => ({ id: added?.id ?? module.id, ...each }));
    }),
    ...(lumo ? [] : numbered([97, thirdParty])),
  ];
  return {
    tiles: tiles.sort((a, b) => a.id - b.id),
    securityAlert: modules.some(({ name }) => name === 'security-alert' || name === 'panic-button'),
  };
}

/** Builds the tiles of the chosen project from the modules that the configuration gives it. */
export function processProjectModule(home: Home): void {
  const project = home.arrProjectModuleTemp.find(({ id }) => sameId(id, Global.PROJECT_ID));
  const { tiles, securityAlert } = buildTiles({
    signedIn: Global.LOGINDETECTED,
    role: Global.ROLE_USER,
    lumo: isLumo(),
    modules: asList(project?.modules),
  });
  Global.PROJECT_MODULE = tiles;
  Global.BLN_SECURITYALERT = securityAlert;
  home.setState({ arr_project_module: tiles });
}

/** The tiles that wait for the handover, each with its gate. */
const gates: Partial<Record<TileKey, keyof TileGates>> = {
  addIssue: 'blnAddIssue',
  issues: 'blnMyIssueList',
  accessItem: 'blnAccessItem',
  facilities: 'blnFacilityBooking',
  billings: 'blnBillings',
};

export function isDisabled({ state }: Home, { key }: HomeTile): boolean {
  const gate = gates[key];
  return !!gate && state[gate];
}

/** What the default brand shows of a unit that isn't handed over; these close up. */
export const beforeHandover: TileKey[] = ['inbox', 'notices', 'property', 'appointment'];

/** The tiles of the grid. */
export function shownTiles({ state }: Home, lumo: boolean): HomeTile[] {
  const all = lumo || isHandedOver();
  return state.arr_project_module.filter(({ key, name }) => name && (all || beforeHandover.includes(key)));
}

/** Opens what the tile stands for, or says why not. */
export function tapTile(home: Home, tile: HomeTile): void {
  if (tile.key === 'addIssue' && !mayAddIssues()) return;
  if (isDisabled(home, tile)) return home.alertDialog('Alert', home.state.disableMessage);
  const tap = taps[tile.key];
  if (tap) void home.oneAtATime(() => tap(home, tile));
  else open(home, tile);
}

type Tap = (home: Home, tile: HomeTile) => void | Promise<void>;

/** The medora module has no screen for its tile. */
const open = (home: Home, { screen }: HomeTile, params?: object): void => {
  if (screen) home.open(screen, params);
};
const withUnit: Tap = (home, tile) => open(home, tile, chosenUnit());

/** The others open their screen without parameters. */
const taps: Partial<Record<TileKey, Tap>> = {
  property: (home, tile) => {
    const { unit_id, unit_name, project_name } = chosenUnit();
    open(home, tile, { unit_id, unit_name, project_name });
  },
  addIssue: clickOn_AddIssue,
  appointment: onPressAppointment,
  issues: clickOn_MyIssueList,
  visitors: (home, tile) => open(home, tile, { refreshing: true, ...chosenUnit() }),
  users: withUnit,
  notices: (home, tile) => {
    Global.BLN_RED_DOT = false;
    Global.BLN_READ = true;
    home.setState({ blnCommunityNotice: false });
    return withUnit(home, tile);
  },
  medicalCall: withUnit,
  medicalCheckUp: withUnit,
  medical: (home) => home.open('WebviewScreen', { title: 'Medical' }),
  smartHome: clickSmartHome,
  facilities: withUnit,
  billings: withUnit,
  progress: (home, tile) => open(home, tile, { project_id: Global.PROJECT_ID }),
  accessItem: clickOn_AccessItem,
};

function clickOn_AddIssue(home: Home): void {
  home.open('PlanScreen', {
    type: 'internal',
    unit_name: Global.UNIT_NAME,
    unit_id: Global.UNIT_ID,
    backPage: 'Home',
  });
}

function clickOn_MyIssueList(home: Home): void {
  home.open('IssueListScreen', { type: 'internal', ...chosenUnit(), refreshing: true, backPage: 'Issue List' });
}

function clickOn_AccessItem(home: Home): void {
  const { unit_id, unit_name } = chosenUnit();
  home.open('AccessItemScreen', { unit_id, unit_name });
}

/** The smart-home vendor has an app of its own. */
function clickSmartHome(): void {
  openWebAddress(isIOS() ? Global.SMARTHOMEIOSLINK : Global.SMARTHOMEANDLINK);
}

/**
 * Whether there is an appointment already, only the unit's dashboard tells; what the phone keeps of it may be old. On a
 * slow line nobody waits for that: the server refuses a second one.
 */
const knowAppointments = (home: Home): Promise<unknown> =>
  home.answerSoon(home.state.refreshing ? home.ask(requestDashboardInfo) : requestDashboardInfo(home));

/** Before the handover the appointment is for the handover itself, and there can be only one. */
async function onPressAppointment(home: Home): Promise<void> {
  const { bln_Clearance_Letter, strHandedOverStatus, disableMessage } = home.state;
  const { project_id, unit_name, unit_id } = chosenUnit();
  const open = () => home.open('AppointmentScreen', { project_id, unit_name, unit_id });
  // Not every unit says why it isn't ready.
  if (!bln_Clearance_Letter)
    return home.alertDialog(getLanguage('ALERT'), Global.UNIT_NOT_READY_HANDOVER_MESSAGE || disableMessage);
  if (isHandedOver(strHandedOverStatus)) return open();
  if (hasOldFigures(home)) await knowAppointments(home);
  if (!sameId(unit_id, Global.UNIT_ID)) return;
  if (Global.MAKEAPPTH) return home.alertDialog('Alert', getLanguage('EXISTING_APPT'));
  if (await home.askYesNo({ message: getLanguage('CONFIRM_MAKE_HANDOVER_APPT') })) open();
}
