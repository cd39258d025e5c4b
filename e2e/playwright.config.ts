import { defineConfig } from '@playwright/test';
import { findBrowser } from '../scripts/browser';
import '../scripts/timeZone';

/** The browser tests drive the exported page; `npm run build:web` makes it. */
export default defineConfig({
  testDir: '.',
  timeout: 60_000,
  expect: { timeout: 10_000 },
  fullyParallel: true,
  workers: process.env.E2E_WORKERS ? Number(process.env.E2E_WORKERS) : 4,
  reporter: [['list']],
  use: {
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 2,
    hasTouch: true,
    // What leaves the screen is gone at once.
    contextOptions: { reducedMotion: 'reduce' },
    actionTimeout: 10_000,
    launchOptions: { executablePath: findBrowser() },
    screenshot: 'only-on-failure',
  },
});
