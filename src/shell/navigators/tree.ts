import { routes, type Routes } from '../routes';

/**
 * The navigators as a tree of route names. The root stack holds the splash, the sign-in stack and the
 * side-menu drawer; the drawer holds the main stack and four smaller ones. A name is looked for in the
 * order written here.
 */
export const stacks = {
  Splash: pick('SplashScreen'),
  Login: pick(
    'LoginScreen',
    'LoginOTPScreen',
    'ForgotScreen',
    'ForgotUserScreen',
    'SignUpScreen',
    'MaintenanceScreen',
    'SupportScreen',
  ),
  Support: pick('SupportScreen', 'MaintenanceScreen'),
  Announcement: pick('AnnouncementScreen', 'AnnouncementDetailsScreen', 'ImageDisplay', 'MaintenanceScreen'),
  Notification: pick(
    'NotificationScreen',
    'AppointmentDetailsScreen',
    'IssueDetailsScreen',
    'ImageDisplay',
    'ZoomView',
    'MaintenanceScreen',
  ),
  Sync: pick('SyncScreen', 'SyncPendingActionScreen', 'SyncProjectScreen', 'MaintenanceScreen'),
  /** The main stack: every route but those that stand only in the stacks above. */
  Home: mainStack(),
};

type Stack = keyof typeof stacks;

const tree: Record<string, (Stack | 'DisplayContent')[]> = {
  DisplayContent: ['Home', 'Notification', 'Support', 'Announcement', 'Sync'],
};

function pick(...names: (keyof typeof routes)[]): Routes {
  return Object.fromEntries(names.map((name) => [name, routes[name]]));
}

function mainStack(): Routes {
  const elsewhere = [
    'SplashScreen',
    'ForgotScreen',
    'ForgotUserScreen',
    'SupportScreen',
    'NotificationScreen',
    'SyncScreen',
    'SyncPendingActionScreen',
  ];
  const names = Object.keys(routes) as (keyof typeof routes)[];
  // The home screen is the first route of the stack.
  return pick('HomeScreen', ...names.filter((name) => !elsewhere.includes(name)));
}

/** The way down from one of the given routes to the route of that name, or nothing when none leads there. */
export function holdersOf(name: string, among: string[]): string[] | undefined {
  for (const holder of among) {
    const inner = tree[holder];
    const rest = inner ? holdersOf(name, inner) : name in (stacks[holder as Stack] ?? {}) ? [name] : undefined;
    if (rest) return [holder, ...rest];
  }
  return undefined;
}
