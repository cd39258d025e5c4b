import { loadSound, type Sound } from '@/platform/sound';
import background_music from './assets_game/sounds/background_music.wav';
import bombSound from './assets_game/sounds/bombSound.wav';
import correctCircle2 from './assets_game/sounds/correctCircle2.wav';
import endGameSound from './assets_game/sounds/endGameSound.wav';
import heartSound from './assets_game/sounds/heartSound.wav';
import incorrectCircle2 from './assets_game/sounds/incorrectCircle2.wav';
import newBestSound from './assets_game/sounds/newBestSound.wav';
import type { GameSound } from './gameRules';

export const loadMusic = (): Sound => loadSound(background_music, true);

export const loadSounds = (): Record<GameSound | 'music', Sound> => ({
  music: loadMusic(),
  correctCircle2: loadSound(correctCircle2),
  incorrectCircle2: loadSound(incorrectCircle2),
  bombSound: loadSound(bombSound),
  heartSound: loadSound(heartSound),
  endGameSound: loadSound(endGameSound),
  newBestSound: loadSound(newBestSound),
});
