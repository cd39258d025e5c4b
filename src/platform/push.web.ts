/** The browser's stand-in for the push service. */
export const pushService = { allowed: true };

export const askForNotifications = async (): Promise<boolean> => pushService.allowed;

export const readPushToken = async (): Promise<string> => 'browser-push-token';
