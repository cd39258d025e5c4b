import { getLanguage } from '@/core/getLanguage';
import { Global, isLumo } from '@/core/Global';
import { now } from '@/core/helpers/dates';
import { closeSideMenu } from '@/core/navigation/openRoute';
import { sameId } from '@/core/records';
import { Screen } from '@/core/Screen';
import { noInternet } from '@/core/server/failures';
import { policies } from '@/core/server/policies';
import { fetchProjectList } from '@/core/unit/projects';
import { sessionMark } from '@/core/session/sessionMark';
import { readData, readRecord } from '@/core/storage/store';
import { ownProjects } from '@/core/unit/ownUnits';
import { endApp, onAppState } from '@/platform/appLife';
import { onLink } from '@/platform/links';
import { processModule, requestConfigModule, type ClientConfiguration } from './clientModules';
import { requestAnnouncement, requestBanner, requestPromo, requestRewards, storedContents } from './loadContents';
import { HomeLayout } from './HomeLayout';
import { followStartLink, handleDeepLink } from './deepLinks';
import { hasUnits, processProject, requestProfile, requestProjectList } from './unitSelection';
import { initialState, type Home, type HomeState, type Request } from './homeState';
import { hasOldFigures, requestDashboardInfo, requestIssues, showSettled } from './unitFigures';

interface HomeParams {
  /** Asks for new data, once. */
  refreshing: boolean;
  /** Asks for new data on every return. */
  loading: boolean;
}

const contents = [requestAnnouncement, requestPromo, requestBanner, requestRewards];
const ofUnit = () => (Global.ROLE_USER === 'Owner' ? [requestIssues, requestDashboardInfo] : []);

const today = () => now('YYYY-MM-DD');

/** Another text after each sign-in and logout. */
const currentSession = (): string => `${sessionMark()} ${readData('LOGIN')}`;

/**
 * The hub of the app. Here stand the roads that load it: at the start, on a return, on a pull and after a
 * push message. What the phone holds is shown at once; what the server sends replaces it. What each request
 * does, and what each part of the page shows, stands by topic in the files beside this one.
 */
export class HomeScreen extends Screen<HomeParams, HomeState> implements Home {
  protected pageName = 'Home';

  state = initialState();

  arrProjectModuleTemp: NonNullable<ClientConfiguration['projects']> = [];

  /** The focus that belongs to the start is over. */
  private bln_Run = false;
  /** The session whose data the screen shows. */
  private session = '';
  /** What the running load has asked the server for. */
  private asked = new Map<Request, { about: string; reply: Promise<void> }>();
  /** Nobody has asked for the running load. */
  private loadsItself = false;
  private cancelLoad?: () => void;
  private cancelRetry?: () => void;
  /** It lies behind the notice of a maintenance: what it has asked for didn't come. */
  private isMaintained = false;
  /** When it was loaded last. */
  private day = today();
  /** How often the list of units was asked for in vain. */
  private tries = 0;

  protected onMount(): void {
    // Opened under another screen, it has no focus at the start: the first one is a return.
    this.bln_Run = !this.props.navigation.isFocused();
    this.start();
    this.until(onLink(handleDeepLink));
    this.until(onAppState((state) => state === 'active' && this.beginDay()));
    followStartLink();
  }

  /** The screen is in front again: its parameters and the shared record say whether that asks for new data. */
  protected onFocus(): void {
    if (Global.MAINTENANCE_MODE) return this.open('MaintenanceScreen');
    Global.CURRENT_PAGE = 'HOME';
    const isStart = !this.bln_Run;
    this.bln_Run = true;
    if (isStart) return;
    if (this.session !== currentSession()) return this.start();
    if (this.isMaintained) return this.byItself(() => this.start());
    // An alarm may have led here past the change of the password.
    if (Global.FTL === 'YES') return void this.tellFirstTimeLogin();
    const refreshes = this.takeParam('refreshing');
    if (refreshes) showSettled(this);
    // Another screen has chosen another unit, or has settled what was due.
    if (refreshes || !sameId(Global.UNIT_ID, this.state.strPropertyUnitId)) this.showStored();
    if (refreshes) return this.refresh(!Global.LOGINDETECTED);
    if (this.params.loading) return this.refresh(true);
    if (this.takePush()) return this.init();
    if (this.lacksUnits && Global.INTERNET) return this.retry();
    // Another unit shows what the phone keeps of it by then.
    if (!Global.LOGOUT_LABEL) return this.setState({}, this.requestFigures);
    if (Global.LINK_TO_SYNC) Global.LINK_TO_SYNC = false;
    else this.init();
  }

  protected onBlur(): void {
    this.isMaintained ||= Global.MAINTENANCE_MODE;
  }

  private requestFigures = (): void => {
    if (Global.INTERNET && this.lacksFigures) this.load(() => this.ask(...ofUnit()));
  };

  /** The app may stay open for days: what was due yesterday is asked for anew. */
  private beginDay(): void {
    if (this.day === today()) return;
    this.setState({ blnKept: true }, () => this.whenInFront(() => this.lacksFigures && this.refresh(false)));
  }

  protected onConnection(online: boolean): void {
    // After a maintenance it begins anew when it is in front again.
    if (!online || this.isMaintained) return;
    if (this.lacksUnits || this.state.blnNoUnits) this.retry();
    else if (this.lacksContents || this.lacksFigures) this.refresh(false);
  }

  protected async onBack(): Promise<void> {
    if (Global.DRAWER) closeSideMenu();
    else if (await this.askYesNo({ message: getLanguage('EXIT_APP') })) endApp();
  }

  // --- The roads ---

  /** Everything for whoever is signed in now: when the screen opens, and again when the session has changed. */
  private start(): void {
    Global.CURRENT_PAGE = 'HOME';
    Global.LOGINDETECTED = readData('LOGIN') === 'YES';
    this.session = currentSession();
    this.isMaintained = false;
    this.takeParam('refreshing');
    this.takePush();
    this.setState({ ...initialState(), ...storedContents(), blnFirstLoad: Global.INTERNET });
    this.showStored();
    if (Global.FTL === 'YES') void this.tellFirstTimeLogin();
    else Global.LINK_TO_SYNC = false;
    if (!Global.INTERNET) return this.tellOffline();
    if (Global.LOGINDETECTED) return this.load(this.askAll, 0);
    this.load(async () => {
      const replies = [requestConfigModule, ...contents].map((request) => this.ask(request));
      // Guests have nothing to look at until the first reply is there.
      await this.underOverlay(() => Promise.race(replies), 'page');
      await Promise.all(replies);
    }, 0);
  }

  /**
   * Phones have only a few requests under way at a time. The unit comes first, and the news after it: whatever the
   * user opens meanwhile finds a free line.
   */
  private askAll = async (): Promise<void> => {
    // Without a project, news of it would be out of date as soon as one is chosen.
    const first = Global.PROJECT_ID ? [requestDashboardInfo] : [requestPromo, requestBanner];
    await this.ask(requestConfigModule, requestProjectList, requestProfile, ...first);
    const others = this.ask(...contents.filter((each) => !first.includes(each)));
    // Whoever still waits for their units is offered another try, however long the rest takes.
    if (Global.PROJECT_ID || this.state.blnNoUnits) await others;
  };

  private refresh(tellsOffline: boolean, isPulled = false): void {
    if (!Global.INTERNET) {
      // Once the connection is back, it is due.
      this.setState({ refreshing: false, blnKept: true });
      return tellsOffline ? this.tellOffline() : undefined;
    }
    const ofUser = Global.LOGINDETECTED ? [requestProjectList, ...ofUnit(), requestProfile] : [];
    if (isPulled && Global.LOGINDETECTED) ofUser.unshift(requestConfigModule);
    this.load(async () => {
      const unit = this.ask(...ofUser);
      // Whoever pulls waits for all of it. After a return something else may be opened at once, as at the start.
      if (!isPulled) await unit;
      await Promise.all([unit, this.ask(...contents)]);
    });
  }

  /** The pull-to-refresh of the scrolling body. */
  _onRefresh = (): void => {
    this.refresh(false, true);
    this.setState({ blnPulled: true });
  };

  /** Loads the project list again, first from the phone. */
  private init(): void {
    if (!Global.LOGINDETECTED) return;
    const shown = this.showStored();
    if (Global.INTERNET) this.load(shown ? this.askForUnits : () => this.underOverlay(this.askForUnits, 'page'));
    else if (!shown) this.tellOffline();
  }

  /** Works from the configuration and the project list that the phone keeps; false when it keeps no list. */
  private showStored(): boolean {
    const configuration = readRecord<ClientConfiguration>('CONFIGMODULE');
    if (configuration) processModule(configuration, this);
    const projects = Global.LOGINDETECTED ? ownProjects() : undefined;
    if (projects && !hasUnits(projects) && !Global.INTERNET) this.setState({ blnNoUnits: true });
    if (!projects?.length) return false;
    processProject(this, projects);
    return true;
  }

  /** Whether a tapped push message has brought new data since the last look. */
  private takePush(): boolean {
    if (!Global.INAPP_NOTIFICATION) return false;
    Global.INAPP_NOTIFICATION = false;
    Global.INAPP_NOTIFICATION_DASHBOARD = true;
    return true;
  }

  private tellOffline(): void {
    this.setState({ refreshing: false, aryPromo: undefined });
    noInternet(this);
  }

  private async tellFirstTimeLogin(): Promise<void> {
    await this.tell('First Time Login', 'Please change your password to continue.', getLanguage('OK'));
    this.open('ChangePasswordScreen');
  }

  // --- Until the units are known ---

  /** No list of units has arrived yet, neither today nor before. */
  private get lacksUnits(): boolean {
    return Global.LOGINDETECTED && !Global.PROJECT_ID && !this.state.blnNoUnits && !this.state.refreshing;
  }

  private get lacksFigures(): boolean {
    return !!Global.UNIT_ID && hasOldFigures(this) && !this.state.refreshing;
  }

  /** Some of what guests see, too, isn't known yet. */
  private get lacksContents(): boolean {
    const { refreshing, arrayAnnouncement, arrayRewards, aryPromo } = this.state;
    return isLumo() && !refreshing && !(arrayAnnouncement && arrayRewards && aryPromo);
  }

  /** Asks once more for what the home can't do without. */
  retry = (): void => {
    this.cancelRetry?.();
    if (Global.INTERNET) this.load(() => this.ask(requestConfigModule, requestProjectList, requestProfile));
    else noInternet(this);
  };

  /** When the server is back, nobody has to press anything. */
  private retryLater(): void {
    this.cancelRetry?.();
    if (!this.lacksUnits) this.tries = 0;
    else {
      const pause = Math.min(60_000, 5000 * 2 ** this.tries++);
      this.cancelRetry = this.after(pause, () => void this.lookForServer());
    }
  }

  private async lookForServer(): Promise<void> {
    const looks = Global.INTERNET && this.props.navigation.isFocused();
    const isBack = looks && (await fetchProjectList({ policy: policies.background })).ok;
    if (isBack && this.lacksUnits) this.byItself(this.retry);
    else this.retryLater();
  }

  // --- Loading ---

  /**
   * Sends requests of the running load. Several steps of one load need the same data: it is asked for
   * once for each role, project and unit.
   */
  async ask(...requests: Request[]): Promise<void> {
    const about = `${Global.ROLE_USER} ${Global.PROJECT_ID} ${Global.UNIT_ID}`;
    const replies = requests.map((request) => {
      const sent = this.asked.get(request);
      if (sent?.about === about) return sent.reply;
      const reply = this.loadsItself ? this.byItself(() => request(this)) : request(this);
      this.asked.set(request, { about, reply });
      return reply;
    });
    await Promise.all(replies);
  }

  askForUnits = (): Promise<void> => this.ask(requestProjectList);

  /**
   * Runs a load after a pause in which the indicator comes up; it shows until the requests have ended.
   * A load that is asked for meanwhile takes the place of this one.
   */
  load(run: () => Promise<unknown>, pause = 300): void {
    this.cancelLoad?.();
    const asked = (this.asked = new Map());
    this.day = today();
    this.loadsItself = this.askedBy === 'page';
    this.setState({ refreshing: true });
    const end = () => {
      if (this.asked !== asked || this.gone) return;
      this.setState({ refreshing: false, blnFirstLoad: false, blnPulled: false }, () => this.retryLater());
    };
    const session = sessionMark();
    this.cancelLoad = this.after(pause, () => (session === sessionMark() ? void run().finally(end) : end()));
  }

  render() {
    // The start fills the state before anything is seen; there is no use in drawing the empty one.
    return this.session ? <HomeLayout home={this} onRefresh={this._onRefresh} onRetry={this.retry} /> : null;
  }
}
