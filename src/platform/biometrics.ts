import { authenticateAsync, hasHardwareAsync, isEnrolledAsync } from 'expo-local-authentication';
import { Platform } from 'react-native';
import { inFront } from './inFront';

/** Whether the phone can tell its owner by finger or face. */
export const canRecogniseOwner = async (): Promise<boolean> => (await hasHardwareAsync()) && (await isEnrolledAsync());

/** A message may have started the app behind others, where nobody can be asked: then this waits until it is in front. */
export async function recogniseOwner(): Promise<boolean> {
  await inFront();
  const { success } = await authenticateAsync({
    promptMessage: Platform.OS === 'ios' ? 'Place your finger on the Home button now to continue' : 'Authentication Required',
    promptSubtitle: 'Touch sensor',
    cancelLabel: 'Cancel',
    fallbackLabel: '',
    disableDeviceFallback: true,
  });
  return success;
}
