import { hasAlert } from '../dialogs';
import { screenInFront, type MountedScreen } from '../navigation/openRoute';
import type { Screen } from '../Screen';

/** The photos and documents that were chosen and aren't in their form yet, and whose they are. */
const coming = new Map<Promise<unknown>, MountedScreen | undefined>();

/** For the form in front: what `oneAtATime` runs there waits for it. */
export function expectFile(file: Promise<unknown>): void {
  const end = () => void coming.delete(file);
  coming.set(file, screenInFront());
  file.then(end, end);
}

export const filesFor = (form: MountedScreen): Promise<unknown>[] =>
  [...coming.keys()].filter((file) => coming.get(file) === form);

/**
 * One takes a while when it has to come from the cloud: what is pressed meanwhile would leave it out. Some never come, as
 * older browsers don't tell that their file dialog was closed: they hold nobody up. False when one has failed, which is said,
 * or has opened the page that draws on it.
 */
export async function filesAreIn(form: Screen): Promise<boolean> {
  const files = filesFor(form);
  if (!files.length) return true;
  const message = 'What you have added last is still on its way.\n\nGo on without it?';
  if (!(await form.answerSoon(Promise.allSettled(files))) && !(await form.askYesNo({ message }))) return false;
  // It has them once it is drawn.
  await new Promise<void>((drawn) => form.forceUpdate(drawn));
  return form.isInFront() && !hasAlert(form);
}
