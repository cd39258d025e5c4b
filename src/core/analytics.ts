import { logEvent, logScreenView } from '@/platform/analytics';

/** Reports that a screen was opened. */
export function setLogEvent(screen: string, subCategory = 'Initial'): void {
  logScreenView(screen, '');
  logEvent('ScreenAt', { currentPage: screen, subCategory });
}
