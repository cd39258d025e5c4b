import type { HomeScreen } from './HomeScreen';

/** The invisible touch area over the logo, at the left end of the top bar. */
export function DebugHold(_props: { screen: HomeScreen }) {
  return null;
}

/** The access-code panel and the confirmation, each while it is open. */
export function DebugPanels(_props: { screen: HomeScreen }) {
  return null;
}
