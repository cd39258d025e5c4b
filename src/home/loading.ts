import { getLanguage } from '@/strings/getLanguage';
import { tell } from '@/core/dialogs/alerts';
import { noInternet } from '@/core/server/failures';
import { Global, isLumo } from '@/core/Global';
import { openRoute } from '@/core/navigation/openRoute';
import type { ClientConfiguration, ProjectEntry } from '@/core/records';
import { sessionMark } from '@/core/session/sessionMark';
import { readData, readRecord } from '@/core/storage/store';
import { processModule, requestConfigModule } from './configuration';
import { requestAnnouncement, requestBanner, requestPromo, requestRewards, storedContents } from './contents';
import type { HomeScreen } from './HomeScreen';
import { processProject, requestProjectList } from './selection';
import { initialState } from './state';
import { requestDashboardInfo, requestIssues, requestProfile } from './unitData';

/**
 * The roads that load the home: at the start, on a return to it, on a pull and after a push message.
 * What the phone holds is shown at once; what the server sends replaces it.
 */

const contents = [requestAnnouncement, requestPromo, requestBanner, requestRewards];

/** Everything for whoever is signed in now: when the screen opens, and again when the session has changed. */
export function start(screen: HomeScreen): void {
  Global.CURRENT_PAGE = 'HOME';
  Global.PREVIOUS_PAGE = 'HomeScreen';
  Global.LOGINDETECTED = readData('LOGIN') === 'YES';
  screen.session = currentSession();
  takeRefreshing(screen);
  takePush();
  screen.setState({
    ...initialState(),
    ...storedContents(),
    blnFirstLoad: Global.INTERNET,
  });
  showStored(screen);
  if (Global.FTL === 'YES') void tellFirstTimeLogin();
  else Global.LINK_TO_SYNC = false;
  if (!Global.INTERNET) return tellOffline(screen);
  if (Global.LOGINDETECTED)
    return screen.load(() => screen.ask(requestConfigModule, requestProjectList, requestProfile, ...contents), 0);
  // Guests have nothing to look at until the first reply is there.
  const endOverlay = screen.showOverlay();
  screen.load(
    async () => {
      const replies = [requestConfigModule, ...contents].map((request) => screen.ask(request));
      await Promise.race(replies).finally(endOverlay);
      await Promise.all(replies);
    },
    0,
    endOverlay,
  );
}

/** The screen is in front again: its parameters and the shared record say whether that asks for new data. */
export function comeBack(screen: HomeScreen): void {
  if (Global.MAINTENANCE_MODE) return openRoute('MaintenanceScreen');
  // The first time belongs to the start.
  if (!screen.bln_Run) {
    screen.bln_Run = true;
    return;
  }
  if (screen.session !== currentSession()) return start(screen);
  if (takeRefreshing(screen)) return refresh(screen, !Global.LOGINDETECTED);
  if (screen.params.loading) return refresh(screen, true);
  if (takePush()) return init(screen);
  if (!Global.LOGOUT_LABEL) return;
  if (Global.FTL === 'YES') return void tellFirstTimeLogin();
  if (Global.LINK_TO_SYNC) Global.LINK_TO_SYNC = false;
  else init(screen);
}

function refresh(screen: HomeScreen, tellsOffline: boolean): void {
  if (!Global.INTERNET) return tellsOffline ? tellOffline(screen) : screen.setState({ refreshing: false });
  const ofUnit = Global.ROLE_USER === 'Owner' ? [requestIssues, requestDashboardInfo] : [];
  const ofUser = Global.LOGINDETECTED ? [requestProjectList, ...ofUnit, requestProfile] : [];
  screen.load(() => screen.ask(...ofUser, ...contents));
}

/** The pull-to-refresh of the scrolling body: one request after another. */
export function _onRefresh(screen: HomeScreen): void {
  if (!Global.INTERNET) return screen.setState({ refreshing: false });
  screen.pulled = true;
  const requests = Global.LOGINDETECTED
    ? [
        ...(isLumo() ? [requestRewards, requestPromo] : []),
        requestAnnouncement,
        requestBanner,
        requestConfigModule,
        requestProjectList,
        ...(Global.ROLE_USER === 'Owner' ? [requestIssues, requestDashboardInfo] : []),
      ]
    : contents;
  screen.load(async () => {
    if (Global.LOGINDETECTED) void screen.ask(requestProfile);
    for (const request of requests) await screen.ask(request);
  });
}

/** Loads the project list again, first from the phone. */
function init(screen: HomeScreen): void {
  if (!Global.LOGINDETECTED) return;
  const shown = showStored(screen);
  if (Global.INTERNET) {
    const endOverlay = shown ? undefined : screen.showOverlay();
    screen.load(() => screen.ask(requestProjectList).finally(endOverlay), undefined, endOverlay);
  } else if (!shown) tellOffline(screen);
}

/** Works from the configuration and the project list that the phone keeps; false when it keeps no list. */
function showStored(screen: HomeScreen): boolean {
  const configuration = readRecord<ClientConfiguration>('CONFIGMODULE');
  if (configuration) processModule(screen, configuration);
  const projects = Global.LOGINDETECTED ? readRecord<ProjectEntry[]>('PROJECT_LIST') : undefined;
  if (!projects?.length) return false;
  processProject(screen, projects);
  return true;
}

/** Another text after each sign-in and logout. */
const currentSession = (): string => `${sessionMark()} ${readData('LOGIN')}`;

function takeRefreshing(screen: HomeScreen): boolean {
  if (!screen.params.refreshing) return false;
  screen.props.navigation.setParams({ refreshing: false });
  return true;
}

/** Whether a tapped push message has brought new data since the last look. */
function takePush(): boolean {
  if (!Global.INAPP_NOTIFICATION) return false;
  Global.INAPP_NOTIFICATION = false;
  Global.INAPP_NOTIFICATION_DASHBOARD = true;
  return true;
}

function tellOffline(screen: HomeScreen): void {
  screen.setState({ refreshing: false, aryPromo: [] });
  noInternet();
}

async function tellFirstTimeLogin(): Promise<void> {
  await tell('First Time Login', 'Please change your password to continue.', getLanguage('OK'));
  openRoute('ChangePasswordScreen');
}
