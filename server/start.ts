import { join } from 'node:path';
import { endpoints } from './endpoints';
import { startStandIn, type Brand } from './frame';

/** Starts the stand-in server of both brands; each also serves the app's page when it was exported. */
const ports: Record<Brand, number> = { tenvara: 4100, lumo: 4101 };

async function start() {
  for (const brand of ['tenvara', 'lumo'] as const) {
    const { origin } = await startStandIn({
      brand,
      port: ports[brand],
      endpoints,
      page: join(__dirname, '..', 'dist'),
      print: (line) => console.log(`[${brand}] ${line}`),
    });
    console.log(`${brand}: ${origin}`);
  }
}

void start();
