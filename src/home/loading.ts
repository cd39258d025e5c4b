import type { HomeScreen } from './HomeScreen';

/** Loads the home for the first time. */
export function start(screen: HomeScreen): void {
  screen.setState({ bln_Loading: false });
}

/** The pull-to-refresh of the scrolling body. */
export async function _onRefresh(_screen: HomeScreen): Promise<void> {}
