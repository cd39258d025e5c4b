import { createDrawerNavigator, getDrawerStatusFromState } from '@react-navigation/drawer';
import { createStackNavigator } from '@react-navigation/stack';
import React from 'react';
import { Dimensions } from 'react-native';
import { Global } from '../Global';
import { SideMenu } from '../menu/SideMenu';
import { setTrails } from './openRoute';
import { holdersOf, stacks } from './tree';

/** The navigators of the app. They are built once, when the app starts. */

const Stack = createStackNavigator<Record<string, object | undefined>>();
const Drawer = createDrawerNavigator<Record<string, object | undefined>>();

const screenOptions = { headerShown: false, gestureEnabled: false } as const;
/** In a browser a screen would grow with its content instead of letting it scroll. */
const stackOptions = { ...screenOptions, cardStyle: { flex: 1 } } as const;

setTrails(holdersOf);

function stackOf(name: keyof typeof stacks) {
  const routes = Object.entries(stacks[name]);
  return function ScreenStack() {
    return (
      <Stack.Navigator id={undefined} screenOptions={stackOptions}>
        {routes.map(([route, getComponent]) => (
          <Stack.Screen key={route} name={route} getComponent={getComponent as () => React.ComponentType} />
        ))}
      </Stack.Navigator>
    );
  };
}

const Splash = stackOf('Splash');
const Login = stackOf('Login');
const Home = stackOf('Home');
const Notification = stackOf('Notification');
const Support = stackOf('Support');
const Announcement = stackOf('Announcement');
const Sync = stackOf('Sync');

const { width, height } = Dimensions.get('window');
const drawerOptions = {
  ...screenOptions,
  drawerPosition: 'right',
  drawerType: 'front',
  drawerStyle: { width: 0.8 * Math.min(width, height) },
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

function DisplayContent() {
  return (
    <Drawer.Navigator screenOptions={drawerOptions} screenListeners={followDrawer} drawerContent={() => <SideMenu />}>
      <Drawer.Screen name="Home" component={Home} options={locked} />
      <Drawer.Screen name="Notification" component={Notification} />
      <Drawer.Screen name="Support" component={Support} />
      <Drawer.Screen name="Announcement" component={Announcement} />
      <Drawer.Screen name="Sync" component={Sync} />
    </Drawer.Navigator>
  );
}

export function Navigators() {
  return (
    <Stack.Navigator screenOptions={stackOptions} initialRouteName="Splash">
      <Stack.Screen name="Splash" component={Splash} />
      <Stack.Screen name="Login" component={Login} />
      <Stack.Screen name="DisplayContent" component={DisplayContent} />
    </Stack.Navigator>
  );
}
