import { StyleSheet, View } from 'react-native';
import { MaintenancePicture } from '@/images/Illustrations';
import { appState, endApp, onAppState } from '@/platform/appLife';
import { eventEmitter } from '@/core/eventEmitter';
import { getLanguage } from '@/core/getLanguage';
import { policies } from '@/core/server/policies';
import { Global, isLumo } from '@/core/Global';
import { openRoute, openScreens, routesBelow } from '@/core/navigation/openRoute';
import { AppText, colours, HtmlText, Page, space, type } from '@/kit';
import { Screen, type ScreenState } from '@/core/Screen';
import { storeData_Encrypt } from '@/core/storage/store';

interface MaintenanceStatus {
  /** "off" when it is over. */
  maintenance_mode?: string;
  title?: string;
  message?: string;
}

interface State extends ScreenState {
  strTitle: string;
  strDescription: string;
}

/** When the server last said that the maintenance is over, and how often in a row it was not. */
const relapses = { since: 0, count: 0 };

/**
 * The server may call the maintenance over and still refuse the screen behind this one, which then opens this one
 * again. So that the two don't alternate without end, each time in a row waits longer before it asks.
 */
function pauseBeforeCheck(): number {
  relapses.count = Date.now() - relapses.since < 90_000 ? relapses.count + 1 : 0;
  return relapses.count ? Math.min(1000 * 2 ** relapses.count, 60_000) : 0;
}

const looksFormatted = (text: string) => (text.includes('<') && text.includes('>')) || text.includes('style=');

/**
 * Stands in front of the app while the server is being worked on, and leaves as soon as it is back. `maintenanceMode` in
 * core/server/failures.ts opens it.
 */
export class MaintenanceScreen extends Screen<object, State> {
  state: State = {
    strTitle: 'ALV Owner is currently undergoing maintenance.',
    strDescription: 'Please try again later.',
  };

  private appState = appState();
  private isOver = false;
  private cancelCheck?: () => void;
  /** The user has looked for help since the notice came. */
  private isHelped = false;

  protected onMount() {
    this.until(
      onAppState((state) => {
        const returned = this.appState !== 'active' && state === 'active';
        this.appState = state;
        if (returned) void this.reloadMaintenance();
      }),
    );
  }

  protected onFocus() {
    if (this.isOver && !Global.MAINTENANCE_MODE) return void this.processBack('GOBACK');
    this.cancelCheck?.();
    this.cancelCheck = this.after(pauseBeforeCheck(), () => void this.reloadMaintenance());
  }

  /** The last look may have got lost with the line. */
  protected onConnection(online: boolean) {
    if (online && Global.MAINTENANCE_MODE) void this.check();
  }

  protected onBack() {
    void this.processBack();
  }

  reloadMaintenance = () => this.check('while reading');

  requestMaintenanceMode = () => this.check();

  private async check(overlay?: 'while reading') {
    const outcome = await this.call<MaintenanceStatus>({
      path: Global.MAINTENANCE,
      token: false,
      information: false,
      policy: policies.background,
      rules: { versions: 'never' },
      overlay,
    });
    // Whatever else the reply says, only this record counts.
    const { maintenance_mode: mode, title, message } = (outcome.ok ? outcome.data : outcome.reply?.Data) ?? {};
    if (!mode) return;
    this.isOver = mode === 'off';
    Global.MAINTENANCE_MODE = !this.isOver;
    storeData_Encrypt('APP_MODE', this.isOver ? '' : 'MaintenanceMode');
    if (this.isOver) {
      eventEmitter.emit('maintenanceOver');
      return void this.processBack('GOBACK');
    }
    if (this.isInFront()) this.isHelped = false;
    if (title && message && !this.gone) this.setState({ strTitle: title, strDescription: message });
  }

  /** GOBACK leaves for the screen behind this one. While another lies in front, that waits for the next focus. */
  async processBack(mode?: 'GOBACK') {
    if (mode !== 'GOBACK') {
      if (await this.askYesNo({ message: getLanguage('EXIT_APP') })) endApp();
    } else if (this.props.navigation.isFocused()) {
      relapses.since = Date.now();
      if (this.isHelped) this.leadOn();
      this.goBack();
    }
  }

  /**
   * From the help the way leads to the unit's dashboard, and for those who have none to the home. A form that the notice
   * covers is still there, and so are the home and the sign-in.
   */
  private leadOn(): void {
    const below = routesBelow(this.props.route.key);
    const isForm = below.some(({ key = '' }) => !!openScreens.get(key)?.mayLeave);
    if (isForm || below.at(-1)?.name === 'HomeScreen' || (!Global.TOKEN && !isLumo())) return;
    openRoute(Global.TOKEN && Global.ROLE_USER === 'Owner' && Global.UNIT_ID ? 'DashboardScreen' : 'HomeScreen');
  }

  clickContactUs = () => {
    this.isHelped = true;
    this.open('SupportScreen', { Mode: 'Maintenance' });
  };

  renderContent() {
    const { strDescription } = this.state;
    const look = { ...type.body, color: colours.inkSoft, textAlign: 'center' } as const;
    return looksFormatted(strDescription) ? (
      <HtmlText html={strDescription} textStyle={look} />
    ) : (
      <AppText style={look}>{strDescription}</AppText>
    );
  }

  render() {
    const { strTitle, bln_Loading } = this.state;
    return (
      <Page
        right={{ label: getLanguage('CONTACT_US'), onPress: this.clickContactUs }}
        scroll
        loading={bln_Loading}
        onRefresh={this.requestMaintenanceMode}
      >
        <View style={styles.notice}>
          <MaintenancePicture width={280} />
          <AppText kind="title" centred>
            {strTitle}
          </AppText>
          {this.renderContent()}
        </View>
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  notice: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: space.l, paddingBottom: space.xxl * 2 },
});
