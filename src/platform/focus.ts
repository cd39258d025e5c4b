import { useEffect, useState } from 'react';
import { AccessibilityInfo, type GestureResponderEvent } from 'react-native';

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

export const focusedPlace = (): Place | undefined => pressed;

/** Readers overhear it while things still move. */
const settled = 250;

export function takeFocus(place: Place | null): void {
  setTimeout(() => {
    // It may be gone by now: React Native's types don't know this property of its elements yet.
    if ((place as unknown as Element | null)?.isConnected) AccessibilityInfo.sendAccessibilityEvent(place!, 'focus');
  }, settled);
}

export const returnFocus = (place: Place | undefined): void => takeFocus(place ?? null);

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
