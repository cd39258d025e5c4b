import * as ScreenOrientation from 'expo-screen-orientation';
import { Dimensions, Keyboard, Platform } from 'react-native';
import { isTablet, statusBarHeight, systemCode } from '@/platform/device';
import { openAddress } from '@/platform/links';
import { dialogsHere } from '../dialogs';
import { isServiceCode } from '../helpers/phoneNumbers';
import { openRoute } from '../navigation/openRoute';

/** The phone and its window, as screens ask for them. */

export { isTablet };

export const isIOS = (): boolean => systemCode() === 'IOS';
export const getPlatform = (): 'android' | 'ios' => (isIOS() ? 'ios' : 'android');

export const getScreenWidth = (): number => Dimensions.get('window').width;
export const getScreenHeight = (): number => Dimensions.get('window').height;

/** Whether this is an iOS device whose window has one of the sizes. */
const hasWindow = (...sizes: string[]) => isIOS() && sizes.includes(`${getScreenWidth()}x${getScreenHeight()}`);

export const isIphone12mini = (): boolean => hasWindow('375x812');
export const isIphone12series = (): boolean => hasWindow('375x812', '390x844', '428x926');

/** iOS devices without a home button. */
export function isIphoneX(): boolean {
  const [short = 0, long = 0] = [getScreenWidth(), getScreenHeight()].sort((a, b) => a - b);
  return isIphone12series() || hasWindow('414x896') || (isIOS() && isTablet() && short >= 834 && long >= 1194);
}

/** Height of the bar that the app fills behind the system's status bar; Android colours its own. */
export function getBarHeight(): number {
  if (!isIOS()) return 0;
  if (isIphone12mini()) return 50;
  return isIphone12series() ? 47 : statusBarHeight();
}

/** A browser window keeps the shape that its user gives it. */
export async function portraitMode(): Promise<void> {
  if (Platform.OS !== 'web') await ScreenOrientation.lockAsync(ScreenOrientation.OrientationLock.PORTRAIT_UP);
}

export const hideKeyboard = (): void => Keyboard.dismiss();

/** Opens the dialler with a number. */
export function callPhone(number: string | number | null | undefined): void {
  if (!number) return;
  const address = (isIOS() ? 'tel://' : 'tel:') + String(number).replace(/\s/g, '');
  if (isServiceCode(address)) return dialogsHere().alertDialog('Alert', "This number can't be called from here.");
  openAddress(address).catch(() => dialogsHere().alertDialog('Alert', 'This device has no phone to call with.'));
}

/** Shows one picture on the whole screen. */
export function viewImage(link: string | null | undefined): void {
  if (link) openRoute('ImageDisplay', { link });
}
