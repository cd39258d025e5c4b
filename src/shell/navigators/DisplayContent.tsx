import { createDrawerNavigator, getDrawerStatusFromState, useDrawerStatus } from '@react-navigation/drawer';
import React from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { Global } from '@/core/Global';
import { EmptyState } from '@/kit';
import { FaultBoundary } from '@/kit/FaultBoundary';
import { SideMenu } from '../menu/SideMenu';
import { useGateShut } from '@/core/session/fingerprint';
import { outOfReach } from '@/platform/focus';
import { screenOptions, stackOf } from './stackOf';
import { stacks } from './tree';

/** The signed-in part of the app: the side menu over the main stack and four smaller ones. */

const Drawer = createDrawerNavigator<Record<string, object | undefined>>();

const Home = stackOf(stacks.Home);
const Notification = stackOf(stacks.Notification);
const Support = stackOf(stacks.Support);
const Announcement = stackOf(stacks.Announcement);
const Sync = stackOf(stacks.Sync);

const drawerOptions = {
  ...screenOptions,
  drawerPosition: 'right',
  drawerType: 'front',
  overlayColor: 'rgba(0,0,0,0.65)',
} as const;

/** While the main stack shows, the side menu follows no swipes: it opens when asked. */
const locked = { swipeEnabled: false };

type DrawerState = Parameters<typeof getDrawerStatusFromState>[0];

const followDrawer = {
  state(event: { data: object }) {
    Global.DRAWER = getDrawerStatusFromState((event.data as { state: DrawerState }).state) === 'open';
  },
};

/** It tells whose session this is: behind the shut gate there is none. */
const Menu = () =>
  useGateShut() ? null : (
    <FaultBoundary name="side menu" instead={() => <EmptyState icon="warning" text="The menu can't be shown." />}>
      <SideMenu />
    </FaultBoundary>
  );

/** The keyboard and readers don't find the page under the open menu. */
const BehindMenu = ({ children }: { children: React.ReactNode }) => (
  <View style={styles.fill} {...outOfReach(useDrawerStatus() === 'open')}>
    {children}
  </View>
);
const behindMenu = ({ children }: { children: React.ReactElement }) => <BehindMenu>{children}</BehindMenu>;

export function DisplayContent() {
  const { width, height } = useWindowDimensions();
  return (
    <Drawer.Navigator
      screenOptions={{ ...drawerOptions, drawerStyle: { width: 0.8 * Math.min(width, height) } }}
      screenListeners={followDrawer}
      screenLayout={behindMenu}
      drawerContent={() => <Menu />}
    >
      <Drawer.Screen name="Home" component={Home} options={locked} />
      <Drawer.Screen name="Notification" component={Notification} />
      <Drawer.Screen name="Support" component={Support} />
      <Drawer.Screen name="Announcement" component={Announcement} />
      <Drawer.Screen name="Sync" component={Sync} />
    </Drawer.Navigator>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
