/** Hears of errors that nobody caught; the browser's console shows them too. True from the listener: it is none. */
export function onFault(listener: (error: unknown) => boolean | void): void {
  window.addEventListener('error', ({ error }) => void listener(error));
  window.addEventListener('unhandledrejection', (event) => {
    if (listener(event.reason)) event.preventDefault();
  });
}
