import { join } from 'node:path';
import { endpoints } from './endpoints';
import { startStandIn, type Brand } from './frame';

/** Starts the stand-in server of both brands; each also serves the app's page when it was exported. */
const ports: Record<Brand, number> = { tenvara: 4100, lumo: 4101 };

async function start() {
  for (const brand of ['tenvara', 'lumo'] as const) {
    const { origin, world } = await startStandIn({
      brand,
      port: ports[brand],
      endpoints,
      page: join(__dirname, '..', 'dist'),
      print: (line) => console.log(`[${brand}] ${line}`),
    });
    console.log(`\n${brand}: ${origin}`);
    if (brand === 'lumo') {
      console.log('\nSign in with one of these usernames; the one-time codes are printed here:');
      for (const { username, purpose } of world.users) console.log(`  ${username.padEnd(10)}${purpose}`);
    }
  }
}

void start();
