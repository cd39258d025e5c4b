import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

/** The first one draws no window: tests take three quarters of the time in it. */
const names = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'];
const macApp = '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome';

/** The browser that the tests drive: the one that BROWSER_PATH names, else the first on the machine. */
export function findBrowser(): string | undefined {
  const folders = String(process.env.PATH ?? '').split(delimiter);
  const found = names.flatMap((name) => folders.map((folder) => join(folder, name))).find(existsSync);
  return process.env.BROWSER_PATH ?? found ?? (existsSync(macApp) ? macApp : undefined);
}
