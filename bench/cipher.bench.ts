import type * as CryptoJS from 'crypto-js';
import { randomBytes } from 'node:crypto';
import type { phone } from '../src/core/phone/testPhone.web';
import { newPage, openBrowser, servePage } from './browser';
import { median, type Figure } from './figures';

interface Inside {
  phone: typeof phone;
  CryptoJS: typeof CryptoJS;
}

/** Runs in the page. Both ciphers write the same form, so each reads what the other wrote. */
function compare({ text, rounds }: { text: string; rounds: number }) {
  const { phone, CryptoJS } = window as unknown as Inside;
  const { AES, enc } = CryptoJS;
  const ours = phone.cipher.encipher(text, 'bench');
  const theirs = AES.encrypt(text, 'bench').toString();
  const runs = {
    encipher: () => phone.cipher.encipher(text, 'bench').length === ours.length,
    decipher: () => phone.cipher.decipher(theirs, 'bench') === text,
    theirEncipher: () => AES.encrypt(text, 'bench').toString().length === ours.length,
    theirDecipher: () => AES.decrypt(ours, 'bench').toString(enc.Utf8) === text,
  };
  const times = Array.from({ length: rounds }, () =>
    Object.values(runs).map((run) => {
      const start = performance.now();
      if (!run()) throw new Error('The two ciphers differ');
      return performance.now() - start;
    }),
  );
  return Object.keys(runs).map((_, index) => times.map((round) => round[index] ?? 0));
}

/** Store entries against a widely used package that writes the same form. */
export async function measure(): Promise<Figure[]> {
  const server = await servePage('.', 'dist-bench');
  const browser = await openBrowser();
  const page = await newPage(browser);
  await page.goto(server.origin);
  await page.waitForFunction(() => 'phone' in window);
  await page.addScriptTag({ path: require.resolve('crypto-js/crypto-js.js') });
  const text = randomBytes(750_000).toString('base64');
  const [encipher = 0, decipher = 0, theirEncipher = 0, theirDecipher = 0] = (
    await page.evaluate(compare, { text, rounds: 9 })
  ).map(median);
  await browser.close();
  await server.close();
  const figure = (name: string, ours: number, theirs: number): Figure => ({
    name,
    ratio: theirs / ours,
    meaning: 'times as fast as crypto-js',
    aim: 'at least 10',
    times: [ours, theirs],
  });
  return [figure('Enciphering 1 MB', encipher, theirEncipher), figure('Deciphering 1 MB', decipher, theirDecipher)];
}
