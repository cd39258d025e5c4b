import type { RouteName } from '@/core/navigation/routeTable';
import { appDialogs } from '@/core/dialogs';
import { brandInForce, Global } from '@/core/Global';
import { openNamed } from '@/core/navigation/openRoute';
import type { HomeTile } from '@/core/records';
import type { Brand } from '@/core/settings';
import { chosenUnit, isHandedOver } from '@/core/unit/chosen';
import { closeDrawer } from '@/core/navigation/sideMenu';

/** The entries of the chosen unit in the side menu: which of them are shown, and what a tap opens. */

interface Action {
  /** What `CURRENT_PAGE` becomes. */
  page?: string;
  /** The route; the entry's own when not given. */
  screen?: RouteName;
  params?: () => object;
}

/** By the label of the row. */
const actions: Record<string, Action> = {
  Inbox: { page: 'INBOX' },
  'My Property': { page: 'MYPROPERTY', screen: 'MyPropertyScreen' },
  'Issue Management': {
    screen: 'IssueListScreen',
    params: () => ({ type: 'internal', ...chosenUnit(), backPage: 'Issue List' }),
  },
  'My Appointment': {
    page: 'APPOINTMENT',
    screen: 'AppointmentViewMoreScreen',
    params: () => ({ unit_id: Global.UNIT_ID, handover_status: Global.HANDED_OVER, title: 'Listing' }),
  },
  'Visitor Management': { screen: 'VisitorManagementScreen', params: () => ({ ...chosenUnit(), backPage: 'Visitor List' }) },
  'Community Notice': { page: 'COMMUNITY NOTICE', screen: 'CommunityNoticeScreen', params: chosenUnit },
  Billings: { page: 'BILLINGS', screen: 'BillingManagementScreen', params: chosenUnit },
  'Facility Booking': { page: 'FACILITY', screen: 'FacilityBookingScreen', params: chosenUnit },
  Intercom: { page: 'INTERCOM', screen: 'IntercomListScreen', params: chosenUnit },
};

/** Entries of the home screen alone, by name. */
const homeOnly = ['Add Issue', 'Access Item', 'Security Alert', 'Medical SOS', 'Medical', 'Smart Home', 'Project Progress'];

interface Rules {
  /** Entries without a row, by name. */
  hidden: string[];
  /** The only labels of a unit that isn't handed over; without the list all show. */
  beforeHandover?: string[];
  /** Labels that answer with an alert until the unit is handed over. */
  needHandover: string[];
  actions: Record<string, Action>;
  /** What a label without an action does: it opens the entry's own screen, or nothing. */
  others?: Action;
}

const rules: Record<Brand, Rules> = {
  tenvara: {
    hidden: homeOnly,
    beforeHandover: ['Inbox', 'Community Notice', 'My Property', 'My Appointment'],
    needHandover: ['Issue Management', 'Billings', 'Facility Booking', 'Intercom'],
    actions,
    others: {},
  },
  lumo: {
    hidden: [...homeOnly, 'eUsers'],
    needHandover: ['Billings', 'Facility Booking', 'e-Form', 'Intercom'],
    actions: { ...actions, 'e-Form': { page: 'e-Form', screen: 'EformMainScreen' } },
  },
};

const rulesInForce = () => rules[brandInForce()];

export function unitEntries(): HomeTile[] {
  const { hidden, beforeHandover } = rulesInForce();
  // An entry without a label would be an empty row.
  return (Global.PROJECT_MODULE ?? []).filter(
    ({ name, name_sidemenu }) =>
      !!name_sidemenu && !hidden.includes(name) && (!beforeHandover || isHandedOver() || beforeHandover.includes(name_sidemenu)),
  );
}

export function openUnitEntry(entry: HomeTile): void {
  const label = entry.name_sidemenu ?? '';
  const { needHandover, ...known } = rulesInForce();
  const action = known.actions[label] ?? known.others;
  if (!action) return;
  closeDrawer();
  if (needHandover.includes(label) && !isHandedOver())
    return appDialogs.alertDialog('Alert', 'Unit is not handed over yet', 'OK');
  if (action.page) Global.CURRENT_PAGE = action.page;
  openNamed(action.screen ?? entry.screen, action.params?.());
}
