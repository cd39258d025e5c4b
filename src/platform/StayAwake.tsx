import { useKeepAwake } from 'expo-keep-awake';

/** As long as this is shown the phone doesn't lock itself. */
export function StayAwake() {
  // A phone that wasn't kept awake has nothing to end.
  useKeepAwake(undefined, { suppressDeactivateWarnings: true });
  return null;
}
