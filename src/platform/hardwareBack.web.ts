/** In the browser its own back button stands for the phone's. */
const listeners: (() => boolean)[] = [];

function keepPlace() {
  window.history.pushState({ app: true }, '');
}

function goBack() {
  keepPlace();
  for (const listener of listeners.slice().reverse()) if (listener()) return;
}

export function onHardwareBack(listener: () => boolean): () => void {
  if (!listeners.length && !(window.history.state as { app?: boolean } | null)?.app) keepPlace();
  if (!listeners.length) window.addEventListener('popstate', goBack);
  listeners.push(listener);
  return () => {
    listeners.splice(listeners.indexOf(listener), 1);
    if (!listeners.length) window.removeEventListener('popstate', goBack);
  };
}
