import { NavigationRouteContext } from '@react-navigation/native';
import React from 'react';
import { openScreens } from '@/core/navigation/openRoute';
import { onReach } from '@/core/server/onReach';

/** Runs something each time the server can be reached again. Nobody has asked for it: what it requests fails in silence. */
export function useLineReturn(run: () => void): void {
  const route = React.use(NavigationRouteContext);
  React.useEffect(() =>
    onReach((online) => {
      const screen = openScreens.get(route?.key ?? '');
      if (online && screen?.byItself) screen.byItself(run);
      else if (online) run();
    }),
  );
}
