declare global {
  interface Window {
    /** The request for settings.json, which the page begins before this code is there. */
    settingsReply?: Promise<Response>;
  }
}

let loaded: object = {};

/** Reads settings.json beside the page. The page calls it before the app's own code runs. */
export async function loadSettings(): Promise<void> {
  try {
    const reply = await window.settingsReply;
    if (reply?.ok) loaded = (await reply.json()) as object;
  } catch {
    // A page without the file, or without a connection, uses what it read last time.
    loaded = JSON.parse(localStorage.getItem('settings.json') ?? '{}') as object;
    return;
  }
  localStorage.setItem('settings.json', JSON.stringify(loaded));
}

export function readSettings(): object {
  return loaded;
}
