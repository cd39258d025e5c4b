import { requestRecordingPermissionsAsync } from 'expo-audio';
import * as ImagePicker from 'expo-image-picker';
import { Linking, PermissionsAndroid, Platform, type Permission } from 'react-native';

/** denied: it may be asked again; blocked: only the system's settings can change it; limited: some photos only. */
export type PermissionResult = 'granted' | 'denied' | 'blocked' | 'limited';

const { PERMISSIONS } = PermissionsAndroid;

async function ask(permission: Permission): Promise<PermissionResult> {
  const result = await PermissionsAndroid.request(permission);
  return result === 'never_ask_again' ? 'blocked' : result;
}

function read(answer: ImagePicker.MediaLibraryPermissionResponse): PermissionResult {
  if (!answer.granted) return answer.canAskAgain ? 'denied' : 'blocked';
  return answer.accessPrivileges === 'limited' ? 'limited' : 'granted';
}

export async function askForCamera(): Promise<PermissionResult> {
  return Platform.OS === 'android' ? ask(PERMISSIONS.CAMERA) : read(await ImagePicker.requestCameraPermissionsAsync());
}

/** Before Android 10 the camera opens only for who may write to the phone's storage. */
export const cameraNeedsStorage = (): boolean => Platform.OS === 'android' && Number(Platform.Version) < 29;

export async function askForPhotos(): Promise<PermissionResult> {
  if (Platform.OS !== 'android') return read(await ImagePicker.requestMediaLibraryPermissionsAsync());
  return ask(Number(Platform.Version) >= 33 ? PERMISSIONS.READ_MEDIA_IMAGES : PERMISSIONS.READ_EXTERNAL_STORAGE);
}

/**
 * A call that is answered on the locked phone can't ask for it. Expo's package has Android ask even for what is granted,
 * and the lock comes over the call meanwhile.
 */
export async function askForMicrophone(): Promise<boolean> {
  if (Platform.OS === 'android') return (await ask(PERMISSIONS.RECORD_AUDIO)) === 'granted';
  return (await requestRecordingPermissionsAsync()).granted;
}

/** Android asks for what the app will need in one go; iOS asks when each is first used, but for calls. */
export async function askForAll(): Promise<void> {
  if (Platform.OS !== 'android') {
    await askForMicrophone();
    return;
  }
  const answers = await PermissionsAndroid.requestMultiple([
    PERMISSIONS.WRITE_EXTERNAL_STORAGE,
    PERMISSIONS.READ_EXTERNAL_STORAGE,
    PERMISSIONS.CAMERA,
    PERMISSIONS.POST_NOTIFICATIONS,
    PERMISSIONS.READ_PHONE_STATE,
    PERMISSIONS.READ_PHONE_NUMBERS,
    PERMISSIONS.BLUETOOTH_CONNECT,
    PERMISSIONS.RECORD_AUDIO,
  ]);
  console.log('Permissions', answers);
}

/** What photos of defects need on Android, asked for in one go. A refusal shows nothing: each photo asks again. */
export async function askForPhotography(): Promise<void> {
  if (Platform.OS === 'android')
    await PermissionsAndroid.requestMultiple([PERMISSIONS.CAMERA, PERMISSIONS.WRITE_EXTERNAL_STORAGE]);
}

/** Opens the app's page of the system's settings, where a refusal can be taken back. */
export const openSystemSettings = (): Promise<void> => Linking.openSettings();
