import { timeDownload } from '@/platform/download';
import { settings } from './settings';

export interface SpeedResult {
  metric: string;
  speed: number;
}

/** Times the download of a fixed file. A test that runs for a minute ends there and counts as poor. */
export async function measureConnectionSpeed(address = settings.speedTestFile): Promise<SpeedResult> {
  const seconds = await timeDownload(address, 60_000);
  return { metric: 'MBps', speed: 12_000_000 / (1_048_576 * seconds) };
}
