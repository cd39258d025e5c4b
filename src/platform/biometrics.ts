import { authenticateAsync, hasHardwareAsync, isEnrolledAsync } from 'expo-local-authentication';
import { Platform } from 'react-native';

/** Whether the phone can tell its owner by finger or face. */
export const canRecogniseOwner = async (): Promise<boolean> => (await hasHardwareAsync()) && (await isEnrolledAsync());

export async function recogniseOwner(): Promise<boolean> {
  const { success } = await authenticateAsync({
    promptMessage: Platform.OS === 'ios' ? 'Place your finger on the Home button now to continue' : 'Authentication Required',
    promptSubtitle: 'Touch sensor',
    cancelLabel: 'Cancel',
    fallbackLabel: '',
    disableDeviceFallback: true,
  });
  return success;
}
