/*
 * Starts a server for each brand in turn and prints what is needed to sign in: addresses, codes,
 * sample usernames and identity numbers. Each start is awaited before the next, so the brands'
 * lines come out in order.
 */
import { join } from 'node:path';
import { samplePeople, samplePurchasers } from './data/people';
import { endpoints } from './endpoints';
import { startStandIn, type Brand } from './frame';

/** Starts the stand-in server of both brands; each also serves the app's page when it was exported. */
const ports: Record<Brand, number> = { tenvara: 4100, lumo: 4101 };

const page = join(__dirname, '..', 'dist');

async function start() {
  for (const brand of ['tenvara', 'lumo'] as const) {
    // The port is left out here so that the second try below can use the same options without one.
    const options = { brand, endpoints, page, print: (line: string) => console.log(`[${brand}] ${line}`) };
    const { origin, world } = await startStandIn({ ...options, port: ports[brand] }).catch((error: NodeJS.ErrnoException) => {
      // A port in use leads to another try; a different error is thrown on and ends the start.
      if (error.code !== 'EADDRINUSE') throw error;
      console.log(`\nSomething else uses port ${ports[brand]}: ${brand} takes another one.`);
      return startStandIn(options);
    });
    console.log(`\n${brand}: ${origin}   (pregenerated code: ${world.pregeneratedCode}, first password: ${world.firstPassword})`);
  }
  console.log('\nSign in with one of these usernames; the one-time codes are printed here:');
  for (const { username, purpose } of samplePeople('tenvara')) console.log(`  ${username.padEnd(10)}${purpose}`);
  const numbers = samplePurchasers('tenvara').map(({ ic_passport }) => ic_passport);
  console.log(`Sign up, or claim a purchase, with one of these identity numbers: ${numbers.join(', ')}`);
}

void start();
