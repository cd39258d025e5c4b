import { askForAll, askForCamera, askForPhotos, openSystemSettings } from '@/platform/permissions';
import { getLanguage } from '../getLanguage';
import { dialogsHere } from '../dialogs';
import { Global } from '../Global';
import { checkNotificationPermission } from '../session/pushToken';

/** The way out when only the system's settings can still grant a permission. */
function pointToSettings(title: string, message: string): void {
  dialogsHere().showAlert(title, message, [
    { text: getLanguage('CANCEL'), style: 'cancel' },
    { text: getLanguage('OPEN_SETTINGS'), onPress: () => void openSystemSettings() },
  ]);
}

/** Asks for the camera; true when it may be used. A first refusal says nothing, a final one points to the settings. */
export async function checkPermissionsForCamera(): Promise<boolean> {
  const result = await askForCamera();
  Global.BLN_CAMERA = result === 'granted';
  if (result === 'blocked')
    pointToSettings('Camera permission denied', 'Please go to Settings and allow camera access for this app.');
  return Global.BLN_CAMERA;
}

/** Asks for the photo library; true when it may be used. */
export async function checkPermissionsForGallery(): Promise<boolean> {
  Global.BLN_GALLERY = (await askForPhotos()) === 'granted';
  if (!Global.BLN_GALLERY)
    pointToSettings('Gallery permission denied', 'Please go to Settings and allow gallery access for this app.');
  return Global.BLN_GALLERY;
}

/** Asks at the start for what the app will need: first push messages, then the rest. */
export async function requestAllPermission(): Promise<void> {
  try {
    await checkNotificationPermission();
    await askForAll();
  } catch (error) {
    console.warn('The permissions could not be asked for', error);
  }
}
