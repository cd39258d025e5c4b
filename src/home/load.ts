import { Global } from '@/core/Global';
import type { HomeScreen } from './HomeScreen';

/** How a load of the home runs; which one runs when is told in loading.ts. */

export type HomeRequest = (screen: HomeScreen) => Promise<void>;

/**
 * Sends a request of the running load. Several steps of one load need the same data: it is asked for
 * once for each project and unit.
 */
export function ask(screen: HomeScreen, request: HomeRequest): Promise<void> {
  const about = `${Global.PROJECT_ID} ${Global.UNIT_ID}`;
  const sent = screen.asked.get(request);
  if (sent?.about === about) return sent.reply;
  const reply = request(screen);
  screen.asked.set(request, { about, reply });
  return reply;
}

export const askAll = (screen: HomeScreen, requests: HomeRequest[]) =>
  Promise.all(requests.map((request) => ask(screen, request)));

/** Runs a load; the indicator shows until its requests have ended. */
export async function load(screen: HomeScreen, run: () => Promise<unknown>): Promise<void> {
  screen.cancelLoad?.();
  const asked = (screen.asked = new Map());
  screen.setState({ refreshing: true });
  try {
    await run();
  } finally {
    if (screen.asked === asked && !screen.gone) screen.setState({ refreshing: false });
  }
}

/** The same after a pause in which the indicator comes up. Of several waiting loads the last one runs. */
export function loadSoon(screen: HomeScreen, run: () => Promise<unknown>): void {
  screen.cancelLoad?.();
  screen.setState({ refreshing: true });
  screen.cancelLoad = screen.after(300, () => void load(screen, run));
}
