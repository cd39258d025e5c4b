import { onFault } from '@/platform/uncaughtErrors';
import { Left } from './dialogs';
import { requestErrorLog } from './server/failures';

/** Faults of the app itself, wherever they arise: the server's error log hears of each once, and the app goes on. */

const reported = new Set<string>();

/** `where` names the screen or part that broke. True for what is no fault: a screen was left while it waited for an answer. */
export function reportFault(error: unknown, where = 'app'): boolean {
  if (error instanceof Left) return true;
  console.error(error);
  const text = error instanceof Error ? `${error.name}: ${error.message}\n${error.stack ?? ''}` : String(error);
  if (!reported.has(text)) requestErrorLog(where, '', text.slice(0, 2000), '');
  reported.add(text);
  return false;
}

/** No page sees errors in handlers, timers and promises: they come here. */
export const watchFaults = (): void => onFault(reportFault);
