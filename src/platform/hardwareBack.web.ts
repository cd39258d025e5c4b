interface Listener {
  hear: () => boolean;
  escapes: boolean;
}

/** In the browser its own back button stands for the phone's. */
const listeners: Listener[] = [];

function keepPlace() {
  window.history.pushState({ app: true }, '');
}

function goBack() {
  keepPlace();
  for (const { hear } of listeners.slice().reverse()) if (hear()) return;
}

/** Escape closes what lies on top of a screen, but never leaves the screen. */
function escape({ key }: KeyboardEvent) {
  const newest = listeners.at(-1);
  if (key === 'Escape' && newest?.escapes) newest.hear();
}

export function onHardwareBack(hear: () => boolean, escapes = false): () => void {
  if (!listeners.length && !(window.history.state as { app?: boolean } | null)?.app) keepPlace();
  if (!listeners.length) {
    window.addEventListener('popstate', goBack);
    window.addEventListener('keydown', escape);
  }
  const listener = { hear, escapes };
  listeners.push(listener);
  return () => {
    listeners.splice(listeners.indexOf(listener), 1);
    if (listeners.length) return;
    window.removeEventListener('popstate', goBack);
    window.removeEventListener('keydown', escape);
  };
}
