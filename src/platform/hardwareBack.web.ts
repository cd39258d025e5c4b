interface Listener {
  hear: () => boolean;
  escapes: boolean;
}

/** In the browser its own back button stands for the phone's. */
const listeners: Listener[] = [];

/** How long the history was when the app took its place on top of it. */
let length = 0;

function keepPlace() {
  window.history.pushState({ app: true }, '');
  length = window.history.length;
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
  // The pages of a frame lie over that place: from another screen the way back would lead through them, unseen.
  if (!escapes && window.history.length !== length) keepPlace();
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
