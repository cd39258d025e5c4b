import { Platform } from 'react-native';
import { endApp } from '@/platform/appLife';
import { openAddress } from '@/platform/links';
import { alertDialog } from '../dialogs/alerts';
import { brandInForce } from '../Global';
import { settings } from '../settings';

/** Opens the brand's own page in the app store and then closes the app. */
export function clickToUpdate(): void {
  const page = settings.storePages[brandInForce()];
  openAddress(Platform.OS === 'ios' ? page.ios : page.android).then(endApp, (error: unknown) =>
    alertDialog('Alert', error instanceof Error ? error.message : String(error)),
  );
}
