import type { StackNavigationOptions } from '@react-navigation/stack';
import React from 'react';
import { DisplayContent } from './DisplayContent';
import { setTrails } from '@/core/navigation/openRoute';
import { Stack, stackOf, stackOptions } from './stackOf';
import { holdersOf } from './tree';

/** The navigators of the app. Each is built once, when it is first opened. */

setTrails(holdersOf);

const Splash = stackOf('Splash');
const Login = stackOf('Login');

/** On phones the home comes out of the splash picture; sliding in, it would move the picture over itself. */
const dissolving: StackNavigationOptions = {
  cardStyleInterpolator: ({ current }) => ({ cardStyle: { opacity: current.progress } }),
};

export function Navigators() {
  return (
    <Stack.Navigator screenOptions={stackOptions} initialRouteName="Splash">
      <Stack.Screen name="Splash" component={Splash} />
      <Stack.Screen name="Login" component={Login} />
      <Stack.Screen name="DisplayContent" getComponent={() => DisplayContent} options={dissolving} />
    </Stack.Navigator>
  );
}
