import { appState, onAppState } from '@/platform/appLife';
import { timeDownload } from '@/platform/timeDownload';
import { inFront } from '@/platform/inFront';
import { onReachability } from '@/platform/reachability';
import { getLanguage } from '../getLanguage';
import { appDialogs } from '../dialogs';
import { Global } from '../Global';
import { settings } from '../settings';

/** Decides by the speed of the connection whether the app works offline, and tells whoever shows it. */

export interface SpeedResult {
  metric: string;
  speed: number;
}

let running: Promise<SpeedResult> | undefined;

/** By then the line counts as poor, whatever still comes. */
const longest = 12_000;

/** A phone that falls asleep holds the download, and wakes with a line that looks poor: that is measured anew. */
async function timeAwake(): Promise<number> {
  let slept = false;
  const release = onAppState((state) => (slept ||= state === 'background'));
  const timed = await timeDownload(settings.speedTestFile, longest)
    .catch((error: unknown) => {
      if (!slept) throw error;
    })
    .finally(release);
  if (!slept && timed !== undefined) return timed;
  await inFront();
  return timeAwake();
}

/**
 * Times the download of a fixed file, until it is clear that the line is poor.
 * Whoever asks while one runs gets its result: side by side they would slow each other down.
 */
export function measureConnectionSpeed(): Promise<SpeedResult> {
  running ??= timeAwake()
    .then((seconds) => ({ metric: 'MBps', speed: 12_000_000 / (1_048_576 * seconds) }))
    .finally(() => (running = undefined));
  return running;
}

/** Whether the server can be worked with. On a poor line the app works offline by itself. */
export const isOnline = (): boolean => Global.INTERNET && !Global.OFFLINE_MODE;

interface Connectivity {
  isOnline: boolean;
  offlineMode: boolean;
  /** Of the last measurement that succeeded. */
  speedMbps?: number;
}

const listeners = new Set<(connectivity: Connectivity) => void>();
let lastSpeed: number | undefined;

function setOfflineMode(offline: boolean): void {
  // What was measured before the connection went says nothing of now.
  const offlineMode = offline || !Global.IS_ONLINE;
  Global.OFFLINE_MODE = offlineMode;
  const connectivity = { isOnline: Global.IS_ONLINE, offlineMode, speedMbps: lastSpeed };
  listeners.forEach((listener) => listener(connectivity));
}

let warning: Promise<void> | undefined;

/** Warns of a poor connection and then works offline. Whoever finds the same meanwhile waits for the same answer. */
function warnOfPoorConnection(information: string, button: string): Promise<void> {
  const message = `We've detected issues with your internet connection that could affect your experience with:\n- Adding Issue\n- Adding ${information}\n\nApp will automatically switch to Offline Mode.`;
  warning ??= appDialogs.tell('Poor Internet Connection Detected', message, button).then(() => {
    warning = undefined;
    setOfflineMode(true);
  });
  return warning;
}

/** Measures every 20 seconds while the app is in use. It leaves offline mode only at a clearly better speed than it enters it. */
class ConnectivityMonitor {
  private timer?: ReturnType<typeof setInterval>;
  private release?: () => void;
  /** The measurement that is under way. */
  private round?: Promise<void>;

  start(): void {
    if (this.timer || this.release) return;
    this.release = onReachability((online) => {
      Global.IS_ONLINE = online;
      if (!online) setOfflineMode(true);
      else void this.returnToWork();
    });
    void this.tick();
    this.timer = setInterval(() => void this.tick(), Global.NET_CHECK_INTERVAL_MS);
  }

  stop(): void {
    clearInterval(this.timer);
    this.release?.();
    this.timer = this.release = undefined;
  }

  /** Returns what ends the subscription. */
  subscribe(listener: (connectivity: Connectivity) => void): () => void {
    listeners.add(listener);
    return () => listeners.delete(listener);
  }

  /** Nobody waits 20 seconds before the app works as usual again. What is under way still measures the line that broke. */
  private async returnToWork(): Promise<void> {
    await this.round;
    if (Global.OFFLINE_MODE) await this.tick();
  }

  private async tick(): Promise<void> {
    // In the background it would use up data for nobody.
    if (!Global.IS_ONLINE || appState() === 'background') return;
    this.round ??= this.measure().finally(() => (this.round = undefined));
    await this.round;
  }

  private async measure(): Promise<void> {
    try {
      const { speed } = await measureConnectionSpeed();
      lastSpeed = Number.isFinite(speed) ? speed : 0;
      if (!Global.OFFLINE_MODE && lastSpeed < Global.SYNC_INTERNET_SPEED) this.enterOfflineMode();
      else if (Global.OFFLINE_MODE && lastSpeed >= Global.SYNC_INTERNET_SPEED_BACK_ON) setOfflineMode(false);
    } catch {
      setOfflineMode(true);
    }
  }

  private enterOfflineMode(): void {
    if (Date.now() - Global._LAST_BW_ALERT_AT <= Global.BW_ALERT_COOLDOWN_MS) return setOfflineMode(true);
    Global._LAST_BW_ALERT_AT = Date.now();
    void warnOfPoorConnection('Information', 'OK');
  }
}

export const connectivityMonitor = new ConnectivityMonitor();

/** Measures once, for a screen that opens, and redraws it when the mode changes. */
export async function checkBandwidth(screen?: { forceUpdate(): void }): Promise<void> {
  const { speed } = await measureConnectionSpeed().catch(() => ({ speed: 0 }));
  if (!speed) return;
  const poor = speed < Global.SYNC_INTERNET_SPEED;
  if (poor === Global.OFFLINE_MODE) return;
  if (poor) await warnOfPoorConnection('Infomation', getLanguage('OK'));
  else setOfflineMode(false);
  screen?.forceUpdate();
}
