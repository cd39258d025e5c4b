import type { View } from 'react-native';

/**
 * Tells by which factor the wheel, or two fingers on a touchpad, would change the zoom of a view, and
 * around which of its points. A click that ends a drag is kept from what lies in the view.
 */
export function followWheel(view: View | null, zoom: (factor: number, focus: { x: number; y: number }) => void): () => void {
  const element = view as unknown as HTMLElement | null;
  if (!element) return () => undefined;
  const ending = new AbortController();
  const { signal } = ending;

  const turn = (event: WheelEvent) => {
    event.preventDefault();
    const { left, top } = element.getBoundingClientRect();
    const speed = event.ctrlKey ? 0.01 : 0.0015;
    zoom(Math.exp(-event.deltaY * speed), { x: event.clientX - left, y: event.clientY - top });
  };
  element.addEventListener('wheel', turn, { passive: false, signal });

  let start = { x: 0, y: 0 };
  element.addEventListener('pointerdown', ({ clientX, clientY }) => (start = { x: clientX, y: clientY }), {
    capture: true,
    signal,
  });
  const endDrag = (event: MouseEvent) => {
    if (Math.hypot(event.clientX - start.x, event.clientY - start.y) > 6) event.stopPropagation();
  };
  // Otherwise the browser would carry a picture off instead of moving it.
  element.addEventListener('dragstart', (event) => event.preventDefault(), { signal });
  element.addEventListener('click', endDrag, { capture: true, signal });
  return () => ending.abort();
}
