import { Platform } from 'react-native';
import { endApp } from '@/platform/appLife';
import { openAddress } from '@/platform/links';
import { alertDialog } from '../dialogs/alerts';
import { Global } from '../Global';
import { settings, type Brand } from '../settings';

/** Opens the brand's own page in the app store and then closes the app. */
export function openStorePage(): void {
  const page = settings.storePages[Global.APPNAME as Brand] ?? settings.storePages.tenvara;
  openAddress(Platform.OS === 'ios' ? page.ios : page.android).then(endApp, (error: unknown) =>
    alertDialog('Alert', error instanceof Error ? error.message : String(error)),
  );
}
