import { defineConfig } from '@playwright/test';
import usual from '../playwright.config';

/** What looks for faults by chance takes long, and is started by hand: `npx playwright test -c e2e/wild`. */
export default defineConfig({ ...usual, testDir: '.', testMatch: '*.wild.ts' });
