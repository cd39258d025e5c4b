import { StatusBar } from 'expo-status-bar';
import { SplashPicture } from '@/images/SplashPicture';
import { onAppState } from '@/platform/appLife';
import { initialLink, onLink } from '@/platform/links';
import { initialShortcut, onShortcut } from '@/platform/shortcuts';
import { registerVoip } from '@/platform/voip';
import { currentDialog } from '@/core/dialogs';
import { processModule, requestConfigModule, type ClientConfiguration } from '@/home/clientModules';
import { eventIn, noteStartLink } from '@/home/deepLinks';
import { policies } from '@/core/server/policies';
import { Global, isLumo } from '@/core/Global';
import { init } from '@/core/init';
import { isOpen, openNamed, openRoute, routeInFront } from '@/core/navigation/openRoute';
import { leadTo } from '@/core/navigation/leadTo';
import { requestAllPermission } from '@/core/phone/askPermissions';
import { followCalls, onWaitingCall } from '@/intercom/incomingCalls';
import { panicAlert } from '@/intercom/panicAlert';
import { followMessages } from './pushMessages';
import type { AppUpdateInfo } from '@/core/records';
import { changeEnvironment } from './root';
import { Screen } from '@/core/Screen';
import { findBiometry, shutGate } from '@/core/session/fingerprint';
import { restoreSession } from '@/core/session/session';
import { readData, readRecord, removeData } from '@/core/storage/store';
import { chooseLastUnit } from '@/core/unit/chosen';
import { mustUpdate, offerUpdate } from '@/core/appUpdates';
import { requestLogoutSplash } from '@/core/session/logout';
import { checkNotificationPermission } from '@/core/session/pushToken';
import { loadScreens } from './navigators/screens';
import { offerPanicButton, openPanicButton, pressShortcut } from './panicShortcut';

/**
 * The brand's picture while the app finds out where to go. The screen stays under all others: what shortcuts and
 * links open comes over whatever is in front. Each return to it, as after a sign-in, runs its road again.
 */
export class SplashScreen extends Screen {
  protected pageName = 'Splash';

  private begun = false;
  /** An update prompt keeps the road from going on. */
  private held = false;
  private cancelExit?: () => void;

  /** The event that a link invites to, until it has been opened. */
  private event?: { phoneno: string; usertype: string };
  private refreshHome = false;

  protected onMount(): void {
    const clientId = readData('CLIENT_ID');
    if (!isLumo() && clientId) Global.CLIENT_ID = clientId;
    registerVoip();
    // An alert outlives an app that is swiped away: whoever opens it again reads what has become of it.
    if (initialShortcut() || panicAlert.stage !== 'idle') Global.BLN_SHORTCUT = true;
    onWaitingCall(this.hurry);
    this.until(onShortcut(({ title }) => this.after(1000, () => pressShortcut(title) && this.hurry())));
    this.until(onLink((link) => this.noteEvent(link) && isOpen('HomeScreen') && this.openEvent()));
    this.until(onAppState((state) => state === 'active' && this.resume()));
    if (isLumo()) void this.requestConfigModule();
  }

  protected onFocus(): void {
    void this.navigateToNextPage();
  }

  /** The splash is where the app begins: there is no way back from it. */
  protected onBack(): void {}

  /** The start-up road: takes the stored session up and leads to the home screen or to the sign-in. */
  private async navigateToNextPage(): Promise<void> {
    // Only the latest run of the road leads anywhere, and none of a splash that the phone has taken away.
    this.hasChanged();
    const isNews = this.asks();
    const link = await initialLink();
    await init();
    if (!isNews()) return;

    const session = restoreSession();
    Global.BIOMETRY_ENABLE = readData('BIO', true) === 'YES';
    if (!this.begun) this.begin(session, link);
    else if (session) void checkNotificationPermission();
    const versions = readRecord<AppUpdateInfo>('APP_UPDATE');
    this.held = !!versions && mustUpdate(versions);
    if (this.held) return this.askForVersions();

    Global.VOIP_PUSHTOKEN = readData('VOIP_PUSHTOKEN', true) || Global.VOIP_PUSHTOKEN;
    const configuration = readRecord<ClientConfiguration>('CONFIGMODULE');
    if (configuration) processModule(configuration);
    changeEnvironment();
    this.held = !!versions && !(await offerUpdate(versions));
    if (session) await loadScreens();
    if (!this.held && isNews()) this.finish(session);
  }

  /** The server may have taken the update back since: whoever returns without it then goes on. */
  private async askForVersions(): Promise<void> {
    await this.call({ path: Global.MAINTENANCE, token: false, policy: policies.background });
  }

  private async requestConfigModule(): Promise<void> {
    await init();
    await requestConfigModule();
  }

  /** Whoever comes back from the store without an update is asked again, if there still is one. */
  private resume(): void {
    if (this.held && !currentDialog() && routeInFront() === 'SplashScreen') void this.navigateToNextPage();
  }

  /** Neither who calls for help nor who is called waits for an answer about versions: that is asked later. */
  private hurry = (): void => {
    if (Global.TOKEN) void this.navigateToNextPage();
  };

  /** What belongs to the start of the app alone, and not to the return after a sign-in. */
  private begin(session: boolean, link: string | null): void {
    this.begun = true;
    // A maintenance of an earlier run may be over. Whether it is, the home finds out.
    removeData('APP_MODE');
    Global.MAINTENANCE_MODE = false;
    if (session && Global.BIOMETRY_ENABLE) shutGate();
    noteStartLink(link);
    if (link && !this.noteEvent(link)) this.refreshHome = true;
    void requestAllPermission();
  }

  private finish(session: boolean): void {
    this.cancelExit?.();
    if (session) {
      offerPanicButton();
      this.CREATE_NOTIFICATION_LISTENERS();
      return;
    }
    this.cancelExit = this.after(Global.SPLASHSCREENTIME, async () => {
      await loadScreens();
      const { BLN_SHORTCUT } = Global;
      requestLogoutSplash();
      // From the sign-in it leads on to the panic button.
      Global.BLN_SHORTCUT = BLN_SHORTCUT;
      this.toLoginPage();
    });
  }

  private CREATE_NOTIFICATION_LISTENERS(): void {
    followMessages(this);
    this.toHomePage();
  }

  /** Home, where the fingerprint is asked for. A user who is inside already stays where they are. */
  toHomePage(): void {
    if (isOpen('HomeScreen')) return;
    void findBiometry();
    this.proceedPages('HOME');
  }

  /** The sign-in; the second brand's home screen is open to guests. */
  toLoginPage(): void {
    this.proceedPages(isLumo() || Global.LOGINDETECTED ? 'HOME' : 'LOGIN');
  }

  private proceedPages(target: 'HOME' | 'LOGIN'): void {
    Global.CURRENT_PAGE = target;
    if (target === 'LOGIN') return openRoute('LoginScreen');
    Global.LOGINDETECTED = readData('LOGIN') === 'YES';
    if (Global.BLN_SHORTCUT) chooseLastUnit();
    // A home screen that is open already shows the session that has just ended.
    if (this.refreshHome || isOpen('HomeScreen')) openRoute('HomeScreen', { refreshing: true });
    else openNamed('DisplayContent');
    this.refreshHome = false;
    if (Global.LINK_TO_SYNC && Global.TOKEN) openRoute('SyncScreen');
    if (Global.BLN_EVENT) this.openEvent();
    if (Global.BLN_SHORTCUT) openPanicButton();
    this.until(followCalls((item) => openRoute('IntercomAnswerScreen', { item })));
    this.until(panicAlert.follow(() => openRoute('PanicButtonScreen')));
  }

  /** Notes an event that a link invites to; false when it is another link. */
  private noteEvent(link: string): boolean {
    const event = eventIn(link);
    if (!event) return false;
    this.event = event;
    Global.BLN_EVENT = true;
    return true;
  }

  /** Once: the next user wasn't invited. */
  private openEvent(): void {
    Global.BLN_EVENT = false;
    void leadTo('EventDetailsScreen', this.event);
  }

  render() {
    return (
      <>
        <StatusBar style="light" />
        <SplashPicture />
      </>
    );
  }
}
