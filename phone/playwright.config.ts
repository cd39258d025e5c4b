import { defineConfig } from '@playwright/test';
import '../scripts/timeZone';
import type { Options } from './app';

/** Runs the phones' own app on played phones; `npm run build:phone` exports it. No browser is needed. */
export default defineConfig<Options>({
  testDir: '.',
  timeout: 60_000,
  fullyParallel: true,
  workers: 2,
  reporter: [['list']],
  projects: [
    { name: 'android', use: { system: 'android' } },
    { name: 'ios', use: { system: 'ios' } },
  ],
});
