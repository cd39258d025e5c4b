import { AuthorizationStatus, getMessaging, getToken, requestPermission } from '@react-native-firebase/messaging';

/** Asks whether notifications may be shown; the system asks the user the first time. */
export async function askForNotifications(): Promise<boolean> {
  const answer = await requestPermission(getMessaging());
  return answer === AuthorizationStatus.AUTHORIZED || answer === AuthorizationStatus.PROVISIONAL;
}

/** The token under which the push service reaches this phone. */
export const readPushToken = (): Promise<string> => getToken(getMessaging());
