import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { AccessibilityInfo, Platform, type GestureResponderEvent } from 'react-native';

/**
 * Where a screen reader stands. What opens over a screen takes it (`takeFocus`) and hands it back when
 * it closes (`returnFocus`).
 */
export type Place = GestureResponderEvent['currentTarget'];

let pressed: Place | undefined;

/** Phones don't tell where their reader stands: it stands on what was pressed last. */
export function notePress(event: GestureResponderEvent): void {
  pressed = event.currentTarget;
}

/** A sheet goes: somebody stands again on what opened it, also where the next one comes at once. */
export const standOn = (place: Place | undefined): void => void (pressed = place ?? pressed);

export const focusedPlace = (): Place | undefined => pressed;

/** Readers overhear it while things still move. */
const settled = 250;

/** React Native's types don't know this property of its elements yet. */
const isThere = (place: Place | null | undefined): place is Place => !!(place as unknown as Element | undefined)?.isConnected;

/** Where the reader goes as soon as things rest. There is one such place: it would read the start of each. */
let next: Place | null | undefined;
let timer: ReturnType<typeof setTimeout>;

export function takeFocus(place: Place | null): void {
  clearTimeout(timer);
  next = place;
  timer = setTimeout(() => {
    // It may be gone by then.
    if (isThere(next)) AccessibilityInfo.sendAccessibilityEvent(next, 'focus');
    next = undefined;
  }, settled);
}

/** Unless something has opened in the same moment that is still there: a page, the next sheet. */
export function returnFocus(place: Place | undefined): void {
  if (!isThere(next)) takeFocus(place ?? null);
}

/** What was pressed last on each page. */
const stoodAt = new WeakMap<Place, Place>();

/** A page has come to the front: a new one is read from its head, one that was returned to from what was pressed there. */
export function enterPage(page: Place | null, head: Place | null): void {
  const last = page && stoodAt.get(page);
  takeFocus(isThere(last) ? last : head);
}

export function leavePage(page: Place | null): void {
  if (page && pressed) stoodAt.set(page, pressed);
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
