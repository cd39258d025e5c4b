import { expect, test as base } from '@playwright/test';
import { existsSync, readFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { Script } from 'node:vm';
import initSqlJs from 'sql.js';
import { endpoints } from '../server/endpoints';
import { startStandIn, type Brand, type StandIn } from '../server/frame';
import type { System } from './natives';
import { Phone } from './phone';

/** The exported app under test: `dist-phone`, or the folder that APP_BUNDLES names. */
const folder = resolve(__dirname, '..', process.env.APP_BUNDLES ?? 'dist-phone');

export interface Options {
  /** Every test runs on both; see playwright.config.ts. */
  system: System;
  /** Set it with `test.use({ brand: 'lumo' })`. */
  brand: Brand;
}

interface Fixtures {
  /** A stand-in server of the test's own, with fresh sample data. */
  server: StandIn;
  phone: Phone;
}

const scripts = new Map<System, Script>();

/** The app's code for one system, compiled once for all tests that run in this process. */
function scriptFor(system: System): Script {
  const known = scripts.get(system);
  if (known) return known;
  const list = join(folder, 'metadata.json');
  if (!existsSync(list)) throw new Error('There is no app to test: `npm run build:phone` exports it.');
  const { fileMetadata } = JSON.parse(readFileSync(list, 'utf8')) as { fileMetadata: Record<System, { bundle: string }> };
  const script = new Script(readFileSync(join(folder, fileMetadata[system].bundle), 'utf8'), { filename: `${system}.js` });
  scripts.set(system, script);
  return script;
}

export const test = base.extend<Options & Fixtures>({
  system: ['android', { option: true }],
  brand: ['tenvara', { option: true }],
  server: async ({ brand }, use) => {
    const server = await startStandIn({ brand, endpoints });
    server.world.popups = false;
    await use(server);
    await server.close();
  },
  phone: async ({ system, server }, use, test) => {
    const phone = new Phone(system, server, await initSqlJs(), scriptFor(system));
    await use(phone);
    if (test.status !== test.expectedStatus) console.log(['On the screen:', ...phone.texts(), ...phone.warnings].join('\n  '));
    phone.discard();
    if (phone.faults.length) throw new Error(phone.faults.map((fault) => (fault as Error).stack ?? fault).join('\n'));
  },
});

export { expect };
