export type Place = HTMLElement;

export const notePress = (): void => undefined;

export function focusedPlace(): Place | undefined {
  const { activeElement } = document;
  return activeElement instanceof HTMLElement && activeElement !== document.body ? activeElement : undefined;
}

/** Texts take it, too. Whatever rises from below the screen isn't scrolled into it: the page would jump. */
function focus(place: Place): void {
  if (place.tabIndex < 0) {
    place.tabIndex = -1;
    place.style.outline = 'none';
  }
  place.focus({ preventScroll: true });
}

/** Gives somebody one of these places, the first that can be had. */
const focusFirst = (...places: (Place | null | undefined)[]) =>
  places.some((place) => {
    if (place) focus(place);
    return place && document.activeElement === place;
  });

/** A field in it, or in the whole of which it is the head, that has the focus already keeps it. */
export function takeFocus(place: Place | null, whole = place): void {
  if (place && !whole?.contains(document.activeElement)) focus(place);
}

/** Unless something else has got it meanwhile. What has gone since then leaves it to the page in front. */
export function returnFocus(place: Place | undefined): void {
  if (!focusedPlace() && !focusFirst(place)) inFront?.();
}

const overPages = '[role=dialog], [role=alertdialog]';

/** Puts somebody on the page in front. */
let inFront: (() => void) | undefined;

/** Where somebody stood last on each page, what lay over it left out. */
const stoodAt = new WeakMap<Element, Place>();

document.addEventListener('focusin', ({ target }) => {
  const page = target instanceof HTMLElement && !target.closest(`${overPages}, [role=progressbar]`) && target.closest('main');
  if (page) stoodAt.set(page, target);
});

/**
 * A list that still moves as its page is covered reads that it stands at its top: what is hidden stands nowhere. The
 * browser puts it back without a word, so it has to be told, or it draws its first rows and none of those in view.
 */
function tellScrolled(page: Place): void {
  for (const place of page.querySelectorAll('*')) if (place.scrollTop) place.dispatchEvent(new Event('scroll'));
}

/** A page has come to the front: a new one is read from its head, one that was returned to from where it was left. */
export function enterPage(page: Place | null, head: Place | null): void {
  inFront = () => {
    const { activeElement } = document;
    // Whoever answers an alert stays there: it lies over all pages.
    if (page?.contains(activeElement) || (activeElement?.closest(overPages) && !activeElement.closest('main'))) return;
    focusFirst(page && stoodAt.get(page), head, page);
  };
  inFront();
  // Its rows are measured anew before.
  if (page) setTimeout(() => tellScrolled(page), 100);
}

const isReachable = (place: Element) =>
  place.isConnected && place.checkVisibility({ visibilityProperty: true }) && !place.closest(':disabled, [inert]');

/** What had the focus may go, as a deleted row does: somebody then stands on what was around it. */
document.addEventListener('focusout', ({ target, relatedTarget }) => {
  if (relatedTarget || !(target instanceof HTMLElement)) return;
  const around: Place[] = [];
  for (let place = target.parentElement; place && place !== document.body; place = place.parentElement) around.push(place);
  setTimeout(() => {
    if (focusedPlace() || isReachable(target)) return;
    const left = around.find(isReachable);
    if (!left?.closest(`main, ${overPages}`)) return inFront?.();
    focusFirst(left);
  });
});

/** What the browser's tab is called; the app's own name, which the start has given it, stays behind it. */
export function namePage(name: string): void {
  appName ??= document.title;
  document.title = [name, appName].filter(Boolean).join(' – ');
}

let appName: string | undefined;

/** Browsers press buttons by the keyboard, and of what is none only what gets this. Space would scroll the page. */
export const pressBy = (...keys: string[]) => ({
  onKeyDown(event: KeyboardEvent & { currentTarget: Place }): void {
    const { key, repeat, currentTarget, target } = event;
    if (!keys.includes(key) || target !== currentTarget || currentTarget.tagName === 'BUTTON') return;
    event.preventDefault();
    if (!repeat) currentTarget.click();
  },
});

/** Browsers don't tell, and their readers find everything. */
export const useScreenReader = (): boolean => false;

/** A browser's keyboard would find what is only hidden from screen readers. */
export const outOfReach = (hidden: boolean) => ({ 'aria-hidden': hidden, inert: hidden });

/** Browsers say by themselves what changes in a live region. */
export const useAnnouncement = (_text: string, _isInFront: () => boolean): void => undefined;
