import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { AccessibilityInfo, Platform, type GestureResponderEvent } from 'react-native';

/**
 * Where a screen reader stands. What opens over a screen takes it (`takeFocus`) and hands it back when
 * it closes (`returnFocus`).
 */
export type Place = GestureResponderEvent['currentTarget'];

/** Phones don't tell where their reader stands: it is on what was pressed last, or where it was sent since. */
let focused: Place | undefined;

/** What was pressed, the last one at its end. */
const pressed = new Set<Place>();

/** React Native's types don't know yet what its elements have of the browser's. */
const asElement = (place: Place | null | undefined) => place as unknown as Element | undefined;
const isThere = (place: Place | null | undefined): place is Place => !!asElement(place)?.isConnected;

/** Readers overhear it while things still move. */
const settled = 250;

/** Where the reader goes as soon as things rest. There is one such place: it would read the start of each. */
let next: Place | null | undefined;
let timer: ReturnType<typeof setTimeout>;

export const focusedPlace = (): Place | undefined => (isThere(next) ? next : focused);

export function notePress({ currentTarget }: Pick<GestureResponderEvent, 'currentTarget'>): void {
  clearTimeout(timer);
  next = undefined;
  focused = currentTarget;
  pressed.delete(currentTarget);
  pressed.add(currentTarget);
}

/** Whoever stands in the whole of which it is the head stays there. */
export function takeFocus(place: Place | null, whole?: Place | null): void {
  if (focused && asElement(whole)?.contains(asElement(focused)!)) return;
  clearTimeout(timer);
  next = place;
  timer = setTimeout(() => {
    // It may be gone by then.
    if (isThere(next)) AccessibilityInfo.sendAccessibilityEvent((focused = next), 'focus');
    next = undefined;
  }, settled);
}

/** The way back from a sheet, unless something has opened in the same moment that is still there: a page, the next sheet. */
export function returnFocus(place: Place | undefined): void {
  if (isThere(next)) return;
  if (isThere(place)) takeFocus(place);
  else inFront();
}

/** Puts somebody on the page in front. */
let inFront = (): void => undefined;

/** A page has come to the front: a new one is read from its head, one that was returned to from what was pressed there. */
export function enterPage(page: Place | null, head: Place | null): void {
  inFront = () => {
    for (const place of pressed) if (!isThere(place)) pressed.delete(place);
    takeFocus([...pressed].findLast((place) => asElement(page)?.contains(asElement(place)!)) ?? head);
  };
  inFront();
}

/** Phones show no name but the one on the page. */
export const namePage = (_name: string): void => undefined;

/** Phones press whatever has the focus. */
export const pressBy = (..._keys: string[]): object => ({});

/** Whether somebody listens to the phone's screen reader, which finds only what takes touches. */
export function useScreenReader(): boolean {
  const [runs, setRuns] = useState(false);
  useEffect(() => {
    void AccessibilityInfo.isScreenReaderEnabled().then(setRuns);
    const subscription = AccessibilityInfo.addEventListener('screenReaderChanged', setRuns);
    return () => subscription.remove();
  }, []);
  return runs;
}

/** For what can be seen but not used, such as a screen under a sheet. */
export const outOfReach = (hidden: boolean) => ({ 'aria-hidden': hidden });

/**
 * Says a text, and each that comes in its place, unless its page lies under another one. The first one follows what the
 * reader was just sent to, which would cut it short. Android does so by itself for a live region.
 */
export function useAnnouncement(text: string, isInFront: () => boolean): void {
  const last = useRef('');
  const isHeard = useEffectEvent(isInFront);
  useEffect(() => {
    const queue = !last.current;
    last.current = text;
    if (Platform.OS !== 'ios' || !text) return undefined;
    const say = () => isHeard() && AccessibilityInfo.announceForAccessibilityWithOptions(text, { queue });
    const due = setTimeout(say, queue ? settled + 100 : 0);
    return () => clearTimeout(due);
  }, [text]);
}
