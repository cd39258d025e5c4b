import { createStackNavigator } from '@react-navigation/stack';
import React from 'react';
import type { Screen } from '@/core/Screen';
import type { Routes } from '../routes';
import { FingerprintCover } from './FingerprintCover';

export const Stack = createStackNavigator<Record<string, object | undefined>>();

export const screenOptions = { headerShown: false, gestureEnabled: false } as const;
/** In a browser a screen would grow with its content instead of letting it scroll. */
export const stackOptions = { ...screenOptions, cardStyle: { flex: 1 } } as const;

const gated = ({ route, children }: React.ComponentProps<typeof FingerprintCover>) => (
  <FingerprintCover route={route}>{children}</FingerprintCover>
);

/** An answered call shows over the phone's lock: nothing of the screen before it may be seen while it opens. */
const atOnce = { animation: 'none' } as const;

/** Opened for another bill or issue, a screen begins anew; what tells it apart, the screen itself says. */
const identityOf =
  (getComponent: () => unknown) =>
  ({ params }: { params?: object }) => {
    const same = (getComponent() as typeof Screen).sameFor?.((params ?? {}) as never);
    return same === undefined || same === '' ? undefined : String(same as string);
  };

/** A navigator over the routes of one stack. */
export function stackOf(stack: Routes) {
  const routes = Object.entries(stack);
  return function ScreenStack() {
    return (
      <Stack.Navigator id={undefined} screenOptions={stackOptions} screenLayout={gated}>
        {routes.map(([route, getComponent]) => (
          <Stack.Screen
            key={route}
            name={route}
            getComponent={getComponent as () => React.ComponentType}
            getId={identityOf(getComponent)}
            options={route === 'IntercomAnswerScreen' ? atOnce : undefined}
          />
        ))}
      </Stack.Navigator>
    );
  };
}
