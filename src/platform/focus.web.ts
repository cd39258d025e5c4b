export type Place = HTMLElement;

export const notePress = (): void => undefined;

export function focusedPlace(): Place | undefined {
  const { activeElement } = document;
  return activeElement instanceof HTMLElement && activeElement !== document.body ? activeElement : undefined;
}

/** A field in it that has the focus already keeps it. */
export function takeFocus(place: Place | null): void {
  if (!place?.contains(document.activeElement)) place?.focus();
}

/** Unless something else has got it meanwhile. */
export function returnFocus(place: Place | undefined): void {
  if (!focusedPlace()) place?.focus();
}

/** Browsers don't tell, and their readers find everything. */
export const useScreenReader = (): boolean => false;

/** A browser's keyboard would find what is only hidden from screen readers. */
export const outOfReach = (hidden: boolean) => ({ 'aria-hidden': hidden, inert: hidden });
