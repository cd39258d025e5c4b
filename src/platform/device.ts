import * as Application from 'expo-application';
import Constants from 'expo-constants';
import * as Device from 'expo-device';
import { Platform } from 'react-native';

/** The installed app's display name, which names the brand. */
export const applicationName = (): string => Application.applicationName ?? '';

export const installedVersion = (): string => Application.nativeApplicationVersion ?? '';

export const systemCode = (): 'AND' | 'IOS' => (Platform.OS === 'android' ? 'AND' : 'IOS');

export async function uniqueId(): Promise<string> {
  return (Platform.OS === 'android' ? Application.getAndroidId() : await Application.getIosIdForVendorAsync()) ?? '';
}

export const model = (): string => Device.modelName ?? '';

/** The API level on Android, the version on iOS. */
export const systemVersion = (): string => String(Platform.Version);

export const isTablet = (): boolean => Device.deviceType === Device.DeviceType.TABLET;

export const statusBarHeight = (): number => Constants.statusBarHeight;
