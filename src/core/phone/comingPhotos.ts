import { hasAlert } from '../dialogs';
import { screenInFront, type MountedScreen } from '../navigation/openRoute';
import type { Screen } from '../Screen';

/** The photos that were chosen and aren't in their form yet, and whose they are. */
const coming = new Map<Promise<unknown>, MountedScreen | undefined>();

/** One for the form in front. */
export function expectPhoto(photo: Promise<unknown>): void {
  const end = () => void coming.delete(photo);
  coming.set(photo, screenInFront());
  photo.then(end, end);
}

export const photosFor = (form: MountedScreen): Promise<unknown>[] =>
  [...coming.keys()].filter((photo) => coming.get(photo) === form);

/**
 * A photo takes a while when it has to come from the cloud: what is pressed meanwhile would leave it out. Some never come, as
 * older browsers don't tell that their file dialog was closed: they hold nobody up. False when one has failed, which is said,
 * or has opened the page that draws on it.
 */
export async function photosAreIn(form: Screen): Promise<boolean> {
  const message = 'What you have added last is still on its way.\n\nGo on without it?';
  if (!(await form.answerSoon(Promise.allSettled(photosFor(form)))) && !(await form.askYesNo({ message }))) return false;
  // It has them once it is drawn.
  await new Promise<void>((drawn) => form.forceUpdate(drawn));
  return form.isInFront() && !hasAlert(form);
}
