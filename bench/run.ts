import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import type { Figure } from './figures';

/** `npm run bench` prints every figure; a word after it (`npm run bench -- cipher`) those of one file. */

async function bench(): Promise<void> {
  const word = process.argv[2] ?? '';
  for (const file of readdirSync(__dirname).filter((name) => name.endsWith('.bench.ts') && name.includes(word))) {
    // One that waits for something that never comes would run forever.
    const limit = setTimeout(() => {
      console.error(`${file} doesn't come to an end`);
      process.exit(1);
    }, 300_000);
    const { measure } = require(join(__dirname, file)) as { measure: () => Promise<Figure[]> };
    for (const { name, ratio, meaning, aim, times, unit = 'ms' } of await measure()) {
      const [ours, other] = times.map((time) => `${time.toFixed(time < 10 ? 1 : 0)} ${unit}`);
      console.log(
        `${name.padEnd(30)}${ratio.toFixed(ratio < 10 ? 2 : 0).padStart(6)} ${meaning} (${ours} to ${other}; aim: ${aim})`,
      );
    }
    clearTimeout(limit);
  }
}

void bench();
