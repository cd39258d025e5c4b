import type { RouteName } from '@/core/navigation/routeTable';
import { appDialogs } from '@/core/dialogs';
import { brandInForce, Global } from '@/core/Global';
import { openNamed } from '@/core/navigation/openRoute';
import type { HomeTile, TileKey } from '@/core/records';
import type { Brand } from '@/core/settings';
import { chosenUnit, isHandedOver } from '@/core/unit/chosen';
import { closeDrawer } from '@/core/navigation/sideMenu';
import { beforeHandover } from '@/home/tiles';

/** The entries of the chosen unit in the side menu: which of them are shown, and what a tap opens. */

interface Action {
  /** What `CURRENT_PAGE` becomes. */
  page?: string;
  /** The route; the entry's own when not given. */
  screen?: RouteName;
  params?: () => object;
}

const actions: Partial<Record<TileKey, Action>> = {
  inbox: { page: 'INBOX' },
  property: { page: 'MYPROPERTY', screen: 'MyPropertyScreen' },
  issues: { screen: 'IssueListScreen', params: () => ({ type: 'internal', ...chosenUnit(), backPage: 'Issue List' }) },
  appointment: {
    page: 'APPOINTMENT',
    screen: 'AppointmentViewMoreScreen',
    params: () => ({ unit_id: Global.UNIT_ID, handover_status: Global.HANDED_OVER, title: 'Listing' }),
  },
  visitors: { screen: 'VisitorManagementScreen', params: () => ({ ...chosenUnit(), backPage: 'Visitor List' }) },
  notices: { page: 'COMMUNITY NOTICE', screen: 'CommunityNoticeScreen', params: chosenUnit },
  billings: { page: 'BILLINGS', screen: 'BillingManagementScreen', params: chosenUnit },
  facilities: { page: 'FACILITY', screen: 'FacilityBookingScreen', params: chosenUnit },
  intercom: { page: 'INTERCOM', screen: 'IntercomListScreen', params: chosenUnit },
};

const homeOnly: TileKey[] = ['addIssue', 'accessItem', 'medicalCall', 'medical', 'smartHome', 'progress'];

interface Rules {
  /** Entries without a row. */
  hidden: TileKey[];
  /** The only entries of a unit that isn't handed over; without the list all show. */
  beforeHandover?: TileKey[];
  /** Entries that answer with an alert until the unit is handed over. */
  needHandover: TileKey[];
  actions: Partial<Record<TileKey, Action>>;
  /** What an entry without an action does: it opens its own screen, or nothing. */
  others?: Action;
}

const rules: Record<Brand, Rules> = {
  tenvara: {
    hidden: homeOnly,
    beforeHandover,
    needHandover: ['issues', 'billings', 'facilities', 'intercom'],
    actions,
    others: {},
  },
  lumo: {
    hidden: [...homeOnly, 'users'],
    needHandover: ['billings', 'facilities', 'eForm', 'intercom'],
    actions: { ...actions, eForm: { page: 'e-Form', screen: 'EformMainScreen' } },
  },
};

const rulesInForce = () => rules[brandInForce()];

export function unitEntries(): HomeTile[] {
  const { hidden, beforeHandover: early } = rulesInForce();
  // An entry without a label would be an empty row.
  return (Global.PROJECT_MODULE ?? []).filter(
    ({ key, name_sidemenu }) => !!name_sidemenu && !hidden.includes(key) && (!early || isHandedOver() || early.includes(key)),
  );
}

export function openUnitEntry(entry: HomeTile): void {
  const { needHandover, ...known } = rulesInForce();
  const action = known.actions[entry.key] ?? known.others;
  if (!action) return;
  closeDrawer();
  if (needHandover.includes(entry.key) && !isHandedOver())
    return appDialogs.alertDialog('Alert', 'Unit is not handed over yet', 'OK');
  if (action.page) Global.CURRENT_PAGE = action.page;
  openNamed(action.screen ?? entry.screen, action.params?.());
}
