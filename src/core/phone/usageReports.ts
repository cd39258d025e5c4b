import { logEvent, logScreenView } from '@/platform/analytics';

/** Reports that a screen was opened. */
export function setLogEvent(screen: string, subCategory?: string): void {
  setCurrentScreen(screen);
  logEvent('ScreenAt', { currentPage: screen, subCategory: subCategory || 'Initial' });
}

export const setCurrentScreen = (screen: string, screenClass = ''): void => logScreenView(screen, screenClass);
