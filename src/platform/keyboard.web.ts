import { useSyncExternalStore } from 'react';

/** A keyboard takes more than this, in points; the browser's own bars, which come and go as well, take less. */
const lowest = 150;

const size = () => {
  const { width, height, scale } = window.visualViewport!;
  return { width: Math.round(width * scale), height: height * scale };
};

/** How large the page is without a keyboard. */
let whole = size();
let isUp = false;
const listeners = new Set<() => void>();

/** Browsers don't tell of it: it takes its room while a field has the focus. */
window.visualViewport!.addEventListener('resize', () => {
  const now = size();
  const field = document.activeElement as HTMLElement | null;
  if (!field?.matches('input, textarea') || now.width !== whole.width) whole = now;
  const wasUp = isUp;
  isUp = whole.height - now.height > lowest;
  if (isUp === wasUp) return;
  listeners.forEach((hear) => hear());
  if (!isUp || !field) return;
  field.style.scrollMargin = '16px';
  // Once the page has made room for it.
  setTimeout(() => field.scrollIntoView({ block: 'nearest' }));
});

const listen = (hear: () => void) => {
  listeners.add(hear);
  return () => void listeners.delete(hear);
};

export const useKeyboard = (): boolean => useSyncExternalStore(listen, () => isUp);
