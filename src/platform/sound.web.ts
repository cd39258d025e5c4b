import { Asset } from 'expo-asset';
import type { Sound } from './sound';

export type { Sound };

/** Browsers play nothing before the user has touched the page. */
export function loadSound(file: number, loop = false): Sound {
  const audio = new Audio(Asset.fromModule(file).uri);
  audio.loop = loop;
  return {
    play() {
      // What has ended begins anew by itself, and a jump takes browsers a while.
      if (!audio.ended) audio.currentTime = 0;
      audio.play().catch((error: unknown) => console.warn('A sound did not play', error));
    },
    release: () => audio.pause(),
  };
}
