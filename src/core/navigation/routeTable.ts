/**
 * The routes of the app, as far as types go. The table is open: src/shell/routes.ts, which knows every screen, fills
 * it. So each route's name and parameters are checked wherever one is opened, and nothing down here knows a screen.
 */
// oxlint-disable-next-line typescript/no-empty-object-type
export interface RouteTable {}

type Routes = RouteTable extends { routes: infer All } ? All : never;

export type RouteName = keyof Routes;

/** What a screen can be opened with: its own `Params`. */
export type RouteParams<Name extends RouteName> = Routes[Name] extends () => new (...props: never[]) => infer Screen
  ? ParamsOf<Screen>
  : never;

type ParamsOf<Screen> = Screen extends { params: infer Params }
  ? keyof Params extends never
    ? Record<string, never>
    : Params
  : never;
