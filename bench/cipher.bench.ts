import CryptoJS from 'crypto-js';
import { randomBytes } from 'node:crypto';
import type * as Cipher from '../src/core/storage/cipher';
import { byTurns, type Figure } from './figures';
import { inNode } from './inNode';

function time(run: () => boolean): number {
  const start = performance.now();
  if (!run()) throw new Error('The two ciphers differ');
  return performance.now() - start;
}

/** Store entries against a widely used package that writes the same form: each reads what the other wrote. */
export async function measure(): Promise<Figure[]> {
  const { encipher, decipher } = inNode(() => require('../src/core/storage/cipher') as typeof Cipher);
  const { AES, enc } = CryptoJS;
  const text = randomBytes(750_000).toString('base64');
  const ours = encipher(text, 'bench');
  const theirs = AES.encrypt(text, 'bench').toString();
  const figure = (name: string, times: [number, number]): Figure => ({
    name,
    ratio: times[1] / times[0],
    meaning: 'times as fast as crypto-js',
    aim: 'at least 10',
    times,
  });
  return [
    figure(
      'Enciphering 1 MB',
      await byTurns(
        9,
        () => time(() => encipher(text, 'bench').length === ours.length),
        () => time(() => AES.encrypt(text, 'bench').toString().length === ours.length),
      ),
    ),
    figure(
      'Deciphering 1 MB',
      await byTurns(
        9,
        () => time(() => decipher(theirs, 'bench') === text),
        () => time(() => AES.decrypt(ours, 'bench').toString(enc.Utf8) === text),
      ),
    ),
  ];
}
