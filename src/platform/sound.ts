import { createAudioPlayer, setAudioModeAsync } from 'expo-audio';

/** One sound of the app, loaded and ready. What can't be played is silent. */
export interface Sound {
  /** From its beginning. */
  play(): void;
  stop(): void;
  /** Frees its memory; it can't be played any more. */
  release(): void;
}

const warn = (error: unknown) => console.warn('A sound did not play', error);

const silent: Sound = { play: () => undefined, stop: () => undefined, release: () => undefined };

/** Takes an imported sound file. One with `loop` goes on until it is stopped. */
export function loadSound(file: number, loop = false): Sound {
  try {
    // Games are heard with the ring switch off, too.
    setAudioModeAsync({ playsInSilentMode: true }).catch(warn);
    // A game stops when a call is answered, and would take the sound from the call on iPhones.
    const player = createAudioPlayer(file, { keepAudioSessionActive: true });
    player.loop = loop;
    return {
      play() {
        player.seekTo(0).catch(warn);
        player.play();
      },
      stop: () => player.pause(),
      release: () => player.remove(),
    };
  } catch (error) {
    warn(error);
    return silent;
  }
}
