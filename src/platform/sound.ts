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
        player.muted = false;
        player.seekTo(0).catch(warn);
        player.play();
      },
      stop() {
        player.pause();
        // What played when the app was left, the package plays on when it comes back, be it in a call that was answered meanwhile.
        player.muted = true;
      },
      release() {
        // While it goes on, Android keeps other apps silent, and hears nothing of its end.
        player.pause();
        player.remove();
        // Only this frees it: Android has room for some 40 loaded sounds of an app, those of its calls included.
        player.release();
      },
    };
  } catch (error) {
    warn(error);
    return silent;
  }
}
