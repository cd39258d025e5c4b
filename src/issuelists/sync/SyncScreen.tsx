import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import {
  AppText,
  brandColours,
  Button,
  Card,
  colours,
  Icon,
  OfflineBanner,
  Page,
  radius,
  space,
  Touchable,
  type IconName,
} from '@/kit';
import { Screen, type ScreenState } from '@/core/Screen';
import { checkBandwidth, connectivityMonitor } from '@/core/server/connectivity';
import { noInternet } from '@/core/server/failures';
import { readData } from '@/core/storage/store';
import { pendingRows } from '@/outbox/queue';
import { getLanguage } from '@/core/getLanguage';
import { syncEngine } from './syncEngine';
import { SyncProgressOverlay } from './SyncProgressOverlay';
import { askForSync } from './askForSync';
import { readSelection, selectedUnits, syncUnits, type OfflineUnitSelection } from './offlineUnits';

interface State extends ScreenState {
  selection: OfflineUnitSelection;
  /** All that the upload would send; missing while the queue can't be read. */
  count_PendingItems?: number;
  /** When a synchronisation came to its end last; empty when none did. */
  Date_LastUpdated: string;
}

/** Before a trip to a building without reception: what the phone carries, what it still has to hand in, and one button for both. */
export class SyncScreen extends Screen<object, State> {
  protected pageName = 'Sync';
  state: State = { selection: [], Date_LastUpdated: '' };
  private previousPage = '';

  protected onMount(): void {
    Global.LINK_TO_SYNC = false;
    this.until(connectivityMonitor.subscribe(() => this.forceUpdate()));
    this.until(syncEngine().watch(({ blnLoading }) => !blnLoading && this.load()));
  }

  protected onFocus(): void {
    this.load();
    if (Global.CURRENT_PAGE !== 'SYNC') this.previousPage = Global.CURRENT_PAGE;
    Global.CURRENT_PAGE = 'SYNC';
    void checkBandwidth(this);
  }

  protected onBack(): void {
    const toHome = this.previousPage === 'HOME';
    Global.CURRENT_PAGE = toHome ? 'HOME' : 'DASHBOARD';
    if (toHome) this.open('HomeScreen', { refreshing: true });
    else this.open('DashboardScreen');
  }

  private load = (): void => {
    this.GetStorage();
    void this.requestPendingSyncData();
  };

  private GetStorage = (): void =>
    this.setState({ selection: readSelection() ?? [], Date_LastUpdated: readData('SYNC_TIME', true) });

  private async requestPendingSyncData(): Promise<void> {
    const rows = await pendingRows().catch(() => undefined);
    if (rows && !this.gone) this.setState({ count_PendingItems: rows.length });
  }

  private btn_OfflineUnit = (): void =>
    this.open('SyncProjectScreen', { updateData: this.GetStorage, promptAlert: this.promptSyncAlert });

  private btn_Pending = (): void => this.open('SyncPendingActionScreen');

  /** Whoever has changed the selection usually wants its data at once. */
  private promptSyncAlert = async (changed: boolean): Promise<void> => {
    if (changed && (await this.askYesNo({ message: 'Do you want synchronize all project you have?' }))) await this.btn_Sync();
  };

  private btn_Sync = () =>
    this.oneAtATime(async () => {
      if (!Global.INTERNET) return noInternet(this);
      const chosen = await askForSync(this, ['upload', 'download']);
      if (!chosen) return;
      void syncEngine().startSyncData({
        from: 'SyncScreen',
        upload: chosen.includes('upload'),
        units: chosen.includes('download') ? syncUnits(readSelection() ?? []) : undefined,
        done: getLanguage('SYNC_COMPLETED'),
      });
    });

  render() {
    const { selection, count_PendingItems, Date_LastUpdated } = this.state;
    const count_SelectedUnits = selectedUnits(selection).length;
    return (
      <Page
        title={getLanguage('SYNC')}
        left="back"
        onLeft={this.back}
        headerMore={<OfflineBanner />}
        scroll
        cover={<SyncProgressOverlay of="SyncScreen" />}
        footer={
          <Button
            icon="refresh"
            title="Sync"
            disabled={Global.OFFLINE_MODE || (!count_SelectedUnits && !count_PendingItems)}
            onPress={this.btn_Sync}
          />
        }
      >
        <View style={styles.updated}>
          <Icon name="clock" size={20} colour={colours.inkSoft} />
          <AppText colour={colours.inkSoft}>{Date_LastUpdated ? `Last Updated:\n${Date_LastUpdated}` : 'No Data'}</AppText>
        </View>
        <CountCard icon="building" title="Offline Units" count={count_SelectedUnits} onPress={this.btn_OfflineUnit} />
        <CountCard icon="upload" title="Pending Items" count={count_PendingItems ?? '-'} onPress={this.btn_Pending} />
      </Page>
    );
  }
}

interface CountProps {
  icon: IconName;
  title: string;
  count: number | string;
  onPress: () => void;
}

function CountCard({ icon, title, count, onPress }: CountProps) {
  const { accent, accentSoft } = brandColours();
  return (
    <Touchable hasText onPress={onPress}>
      <Card style={styles.card}>
        <View style={[styles.disc, { backgroundColor: accentSoft }]}>
          <Icon name={icon} colour={accent} />
        </View>
        <AppText bold style={styles.title}>
          {title}
        </AppText>
        <AppText kind="title" colour={accent}>
          {count}
        </AppText>
        <Icon name="right" size={18} colour={colours.inkFaint} />
      </Card>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  updated: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  card: { flexDirection: 'row', alignItems: 'center', gap: space.m, minHeight: 88 },
  disc: { width: 48, height: 48, borderRadius: radius.round, alignItems: 'center', justifyContent: 'center' },
  title: { flex: 1 },
});
