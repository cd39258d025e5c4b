import Constants from 'expo-constants';

/** The settings that the build carries (the `extra` record of the app's configuration). */
export function readSettings(): object {
  return (Constants.expoConfig?.extra?.settings as object | undefined) ?? {};
}
