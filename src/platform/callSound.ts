import { requireNativeModule } from 'expo';
import { Platform } from 'react-native';

/**
 * Who has the phone's sound during a call: the system in those that it knows of, the app in those that the user
 * begins. The media service has to be told, see modules/calls.
 */
const native = requireNativeModule<Record<'begin' | 'end', (isSystemCall: boolean) => void>>('CallAudio');

/** The system has the sound for its calls: on Android from their beginning, on iOS when it says so. */
let systemHasSound = Platform.OS === 'android';
let hasBegun = false;

/** Before a call is joined. */
export function beginSound(isSystemCall: boolean): void {
  if (hasBegun || (isSystemCall && !systemHasSound)) return;
  native.begin(isSystemCall);
  hasBegun = true;
}

export function endSound(isSystemCall: boolean): void {
  if (hasBegun) native.end(isSystemCall);
  hasBegun = false;
}

/** iOS gives its sound to a call that was answered on its screen, or takes it back for another app's call. */
export function systemGaveSound(given: boolean): void {
  // Android's package says so of every answered call, also of one that is never joined, and never takes it back.
  if (Platform.OS === 'android') return;
  systemHasSound = given;
  if (given) beginSound(true);
  else endSound(true);
}
