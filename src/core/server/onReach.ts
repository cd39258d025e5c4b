import { onReachability } from '@/platform/reachability';
import { eventEmitter } from '../eventEmitter';

/** Tells when the server is out of reach, and when it can be asked again: the line is back, or a maintenance is over. */
export function onReach(listener: (online: boolean) => void): () => void {
  const releases = [onReachability(listener), eventEmitter.on('maintenanceOver', () => listener(true))];
  return () => releases.forEach((release) => release());
}
