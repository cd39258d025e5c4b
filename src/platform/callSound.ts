import { requireNativeModule } from 'expo';
import { Platform } from 'react-native';

/**
 * Who has the phone's sound during a call: the system in those that it knows of, the app in those that the user
 * begins. The media service has to be told, see modules/calls.
 */
const native = requireNativeModule<Record<'begin' | 'end', (isSystemCall: boolean) => void>>('CallAudio');

/** iOS says when a call that was answered on its screen has the sound; on Android it has it from the beginning. */
export function systemGaveSound(): void {
  if (Platform.OS === 'ios') native.begin(true);
}

/** Before the call is joined. */
export function beginSound(isSystemCall: boolean): void {
  if (!isSystemCall || Platform.OS === 'android') native.begin(isSystemCall);
}

export const endSound = (isSystemCall: boolean): void => native.end(isSystemCall);
