import { createAudioPlayer, setAudioModeAsync, type AudioPlayer } from 'expo-audio';

/** One sound of the app, loaded and ready. What can't be played is silent. */
export interface Sound {
  /** From its beginning. */
  play(): void;
  /**
   * Ends it for good, and frees its memory. One that only rests, Expo's package plays on when the user comes back to the app, be
   * it in a call that was answered meanwhile.
   */
  release(): void;
}

const warn = (error: unknown) => console.warn('A sound did not play', error);

const silent: Sound = { play: () => undefined, release: () => undefined };

/** Takes an imported sound file. One with `loop` goes on until it is released. */
export function loadSound(file: number, loop = false): Sound {
  try {
    // Games are heard with the ring switch off, too.
    setAudioModeAsync({ playsInSilentMode: true }).catch(warn);
    // A game stops when a call is answered, and would take the sound from the call on iPhones.
    let player: AudioPlayer | undefined = createAudioPlayer(file, { keepAudioSessionActive: true });
    player.loop = loop;
    return {
      play() {
        player?.seekTo(0).catch(warn);
        player?.play();
      },
      release() {
        // While it goes on, Android keeps other apps silent, and hears nothing of its end.
        player?.pause();
        player?.remove();
        // Only this frees it: Android has room for some 40 loaded sounds of an app, those of its calls included.
        player?.release();
        player = undefined;
      },
    };
  } catch (error) {
    warn(error);
    return silent;
  }
}
