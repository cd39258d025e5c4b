import { getAnalytics, logEvent as send } from '@react-native-firebase/analytics';

/** Usage reports. A phone without the service reports nothing. */
export function logEvent(name: string, details: Record<string, string>): void {
  try {
    send(getAnalytics(), name as 'custom', details);
  } catch {
    // The build carries no analytics configuration.
  }
}

export const logScreenView = (screen_name: string, screen_class: string): void =>
  logEvent('screen_view', { screen_name, screen_class });
