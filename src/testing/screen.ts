import { dialogsOf } from '@/core/dialogs';

/** What server calls need of a screen, for tests without one. One that was left tells nothing. */
export function callingScreen(gone = false) {
  const owner = { gone, isInFront: () => true, refocus: () => undefined };
  return { ...dialogsOf(owner), gone, showOverlay: () => () => undefined };
}
