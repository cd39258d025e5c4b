import { Platform } from 'react-native';
import { endApp } from '@/platform/appLife';
import { openAddress } from '@/platform/links';
import { appDialogs } from './dialogs';
import { brandInForce } from './Global';
import { settings } from './settings';

/** Opens the brand's own page in the app store and then closes the app. */
export async function clickToUpdate(): Promise<void> {
  const page = settings.storePages[brandInForce()];
  try {
    await openAddress(Platform.OS === 'ios' ? page.ios : page.android);
    endApp();
  } catch (error) {
    appDialogs.alertDialog('Alert', error instanceof Error ? error.message : String(error));
  }
}
