import {
  authenticateAsync,
  getEnrolledLevelAsync,
  hasHardwareAsync,
  isEnrolledAsync,
  SecurityLevel,
} from 'expo-local-authentication';
import { Platform } from 'react-native';
import { inFront } from './inFront';

/**
 * Whether the phone can tell its owner. On iPhones the passcode will do: whoever holds one unlocked can take Face ID
 * away from the app in the settings, and only its owner can take away the passcode.
 */
export async function canRecogniseOwner(): Promise<boolean> {
  if (Platform.OS === 'ios') return (await getEnrolledLevelAsync()) !== SecurityLevel.NONE;
  return (await hasHardwareAsync()) && (await isEnrolledAsync());
}

const question = Platform.select({
  ios: { promptMessage: 'Place your finger on the Home button now to continue' },
  default: {
    promptMessage: 'Authentication Required',
    promptSubtitle: 'Touch sensor',
    cancelLabel: 'Cancel',
    fallbackLabel: '',
    disableDeviceFallback: true,
  },
});

/** A message may have started the app behind others, where nobody can be asked: then this waits until it is in front. */
export async function recogniseOwner(): Promise<boolean> {
  await inFront();
  const { success } = await authenticateAsync(question);
  return success;
}
