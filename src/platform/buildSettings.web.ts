declare global {
  interface Window {
    /** The request for settings.json, which the page begins before this code is there. */
    settingsReply?: Promise<Response>;
  }
}

const kept = 'settings.json';
let loaded: object = {};

/**
 * Reads settings.json beside the page, before the app's own code runs. Only a server that doesn't know the file has
 * none: after any other failure what was read last counts, and at the first visit the page asks again. Without its
 * settings it would be another app, with other servers.
 */
export async function loadSettings(): Promise<void> {
  const reply = await window.settingsReply?.catch(() => undefined);
  const read = reply?.ok ? await reply.json().catch(() => undefined) : reply?.status === 404 ? {} : undefined;
  const copy = localStorage.getItem(kept);
  if (read) localStorage.setItem(kept, JSON.stringify(read));
  if (read || copy || reply?.ok) {
    loaded = (read ?? JSON.parse(copy ?? '{}')) as object;
    return;
  }
  await new Promise((resolve) => setTimeout(resolve, 1000));
  window.settingsReply = fetch('settings.json', { cache: 'no-store' });
  await loadSettings();
}

export function readSettings(): object {
  return loaded;
}
