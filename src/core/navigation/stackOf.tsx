import { createStackNavigator } from '@react-navigation/stack';
import React from 'react';
import { stacks } from './tree';

export const Stack = createStackNavigator<Record<string, object | undefined>>();

export const screenOptions = { headerShown: false, gestureEnabled: false } as const;
/** In a browser a screen would grow with its content instead of letting it scroll. */
export const stackOptions = { ...screenOptions, cardStyle: { flex: 1 } } as const;

/** A navigator over the routes of one stack. */
export function stackOf(name: keyof typeof stacks) {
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
