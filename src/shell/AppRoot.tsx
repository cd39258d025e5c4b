import { NavigationContainer } from '@react-navigation/native';
import React from 'react';
import { Dimensions } from 'react-native';
import { initialWindowMetrics, SafeAreaProvider } from 'react-native-safe-area-context';
import { onAppState } from '@/platform/appLife';
import { CallCard } from './overlays/CallCard';
import { onReminderTap } from '@/platform/localNotifications';
import { onReachability } from '@/platform/reachability';
import { connectivityMonitor } from '@/core/server/connectivity';
import { eventEmitter } from '@/core/eventEmitter';
import { Global } from '@/core/Global';
import { init, readPhone } from '@/core/init';
import { UnderLayers } from '@/kit';
import { DialogHost } from '@/kit/dialogs/DialogHost';
import { ToastHost } from '@/kit/dialogs/Toast';
import { Navigators } from './navigators/Navigators';
import { emergencyInFront, navigationRef } from '@/core/navigation/openRoute';
import { openMessage } from './pushMessages';
import type { PushPayload } from '@/core/records';
import { checkOfflineData_For_LocalNotification, openedReminder } from '@/outbox/syncReminder';
import { DemoLabel } from './overlays/DemoLabel';
import { MyQr } from './overlays/MyQr';
import { PushBanner } from './overlays/PushBanner';
import { RequestLogSheet } from './overlays/RequestLogSheet';
import { setRoot, type Root } from './root';
import { remindOfForcedUpdate } from '@/core/appUpdates';
import { clearDatabase } from '@/core/server/requestLog';
import { beforeLogout } from '@/core/session/logout';
import { sessionMark } from '@/core/session/sessionMark';

/** Known before the first drawing, so that it needs no second one. */
const noInsets = { frame: { x: 0, y: 0, ...Dimensions.get('window') }, insets: { top: 0, right: 0, bottom: 0, left: 0 } };

interface State {
  blnDemoEnvironment: boolean;
  /** The debug request log shows. */
  showModal: boolean;
  showQRModal: boolean;
}

/** The one component that the system mounts: the navigators, and what lies over every screen. */
export class AppRoot extends React.Component<object, State> implements Root {
  state: State = { blnDemoEnvironment: Global.DEMO, showModal: false, showQRModal: false };

  private banner = React.createRef<PushBanner>();
  private endings: (() => void)[] = [];

  constructor(props: object) {
    super(props);
    readPhone();
  }

  componentDidMount(): void {
    setRoot(this);
    void init();
    connectivityMonitor.start();
    this.endings = [
      () => setRoot(undefined),
      () => connectivityMonitor.stop(),
      onReminderTap(openedReminder),
      onReachability((online) => (Global.INTERNET = online)),
      onAppState(this.changeAppState),
      eventEmitter.on('toggleDebugModal', () => this.setState({ showModal: Global.BLN_DEBUG })),
      eventEmitter.on('toggleQRCode', this.toggleQr),
      beforeLogout(this.closeAll),
      // Nothing lies over a call.
      navigationRef.addListener('state', () => emergencyInFront() && this.setState({ showQRModal: false })),
    ];
  }

  componentWillUnmount(): void {
    this.endings.forEach((end) => end());
  }

  private changeAppState = (state: string) => {
    if (state === 'background') void checkOfflineData_For_LocalNotification();
    if (state === 'active') remindOfForcedUpdate();
  };

  /** What lies over the screens tells of whoever was signed in: their name and code, their messages and requests. */
  private closeAll = () => {
    this.banner.current?.hide();
    if (Global.BLN_DEBUG) void clearDatabase();
    Global.BLN_DEBUG = false;
    this.setState({ showQRModal: false, showModal: false });
  };

  private toggleQr = () => this.setState(({ showQRModal }) => ({ showQRModal: !showQRModal }));

  showNotification(title: string, description: string, payload: PushPayload): void {
    const session = sessionMark();
    const show = () => {
      if (emergencyInFront()) return;
      release();
      if (session !== sessionMark()) return;
      this.banner.current?.show(title, description, payload);
    };
    // Nothing lies over a call: it waits until that is over.
    const release = navigationRef.addListener('state', show);
    show();
  }

  refreshEnvironment(): void {
    this.setState({ blnDemoEnvironment: Global.DEMO });
  }

  render() {
    const { blnDemoEnvironment, showModal, showQRModal } = this.state;
    return (
      <SafeAreaProvider initialMetrics={initialWindowMetrics ?? noInsets}>
        <UnderLayers
          layers={
            <>
              {showQRModal ? <MyQr onClose={this.toggleQr} /> : null}
              <DialogHost />
            </>
          }
        >
          <NavigationContainer ref={navigationRef} documentTitle={{ enabled: false }}>
            <Navigators />
          </NavigationContainer>
        </UnderLayers>
        <PushBanner ref={this.banner} onPress={(payload) => void openMessage(payload)} />
        <ToastHost />
        {blnDemoEnvironment ? <DemoLabel /> : null}
        {showModal ? <RequestLogSheet /> : null}
        <CallCard />
      </SafeAreaProvider>
    );
  }
}
