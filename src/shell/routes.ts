import { routes as viewers } from '@/kit/viewers/routes';
import { routes as auth } from '@/auth/routes';
import { routes as home } from '@/home/routes';
import { routes as defects } from '@/defects/routes';
import { routes as issuelists } from '@/issuelists/routes';
import { routes as handover } from '@/handover/routes';
import { routes as account } from '@/account/routes';
import { routes as visitors } from '@/visitors/routes';
import { routes as intercom } from '@/intercom/routes';
import { routes as billing } from '@/billing/routes';
import { routes as facilities } from '@/facilities/routes';
import { routes as notices } from '@/notices/routes';
import { routes as eforms } from '@/eforms/routes';
import { routes as medical } from '@/medical/routes';
import { routes as rewards } from '@/rewards/routes';
import { routes as marketplace } from '@/marketplace/routes';
import type { ScreenProps } from '@/core/Screen';
import { MaintenanceScreen } from './MaintenanceScreen';
import { SplashScreen } from './SplashScreen';

/**
 * Every route of the app by name, each with a function that gives its screen. The functions keep the
 * screens apart from the start: one is evaluated when it is opened for the first time.
 */
export type Routes = Record<string, () => React.ComponentType<ScreenProps>>;

export const routes = {
  SplashScreen: () => SplashScreen,
  MaintenanceScreen: () => MaintenanceScreen,
  ...viewers,
  ...auth,
  ...home,
  ...defects,
  ...issuelists,
  ...handover,
  ...account,
  ...visitors,
  ...intercom,
  ...billing,
  ...facilities,
  ...notices,
  ...eforms,
  ...medical,
  ...rewards,
  ...marketplace,
} satisfies Routes;

declare module '@/core/navigation/routeTable' {
  interface RouteTable {
    routes: typeof routes;
  }
}
