/** The browser has no analytics service. Tests read what would have been reported. */
export const reported: { name: string; details: Record<string, string> }[] = [];

export function logEvent(name: string, details: Record<string, string>): void {
  reported.push({ name, details });
}

export const logScreenView = (screen_name: string, screen_class: string): void =>
  logEvent('screen_view', { screen_name, screen_class });
