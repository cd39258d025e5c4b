import { writeFileSync } from 'node:fs';
import { join } from 'node:path';

/** Plays the sounds of the tap game into their files: `npx tsx assets/sounds.ts`. */

const folder = join(__dirname, '../src/rewards/game/assets_game/sounds');
const rate = 16_000;

/** Steps of a scale above the A of 220 Hz. */
const pitch = (steps: number) => 220 * 2 ** (steps / 12);

type Wave = (phase: number) => number;
const soft: Wave = (phase) => Math.sin(2 * Math.PI * phase) + 0.25 * Math.sin(4 * Math.PI * phase);
const round: Wave = (phase) => 2 * Math.abs(2 * (phase % 1) - 1) - 1;
const hollow: Wave = (phase) => (phase % 1 < 0.3 ? 0.6 : -0.6);
const noise: Wave = () => Math.random() * 2 - 1;

interface Note {
  /** In seconds. */
  at?: number;
  length: number;
  from: number;
  /** The pitch that it slides to. */
  to?: number;
  wave?: Wave;
  volume?: number;
}

/** What sounds beyond the end of a loop is heard at its beginning. */
function write(name: string, length: number, notes: Note[]) {
  const samples = new Float32Array(Math.round(length * rate));
  for (const { at = 0, length: lasts, from, to = from, wave = soft, volume = 0.5 } of notes) {
    const count = Math.round(lasts * rate);
    let phase = 0;
    for (let index = 0; index < count; index++) {
      const passed = index / count;
      phase += (from * (to / from) ** passed) / rate;
      const loudness = Math.min(1, index / 60) * (1 - passed) ** 2;
      const place = (Math.round(at * rate) + index) % samples.length;
      samples[place] = (samples[place] ?? 0) + wave(phase) * loudness * volume;
    }
  }
  const file = Buffer.alloc(44 + samples.length * 2);
  file.write('RIFF', 0);
  file.writeUInt32LE(file.length - 8, 4);
  file.write('WAVEfmt ', 8);
  file.writeUInt32LE(16, 16);
  file.writeUInt16LE(1, 20);
  file.writeUInt16LE(1, 22);
  file.writeUInt32LE(rate, 24);
  file.writeUInt32LE(rate * 2, 28);
  file.writeUInt16LE(2, 32);
  file.writeUInt16LE(16, 34);
  file.write('data', 36);
  file.writeUInt32LE(samples.length * 2, 40);
  samples.forEach((sample, index) => file.writeInt16LE(Math.round(Math.tanh(sample) * 30_000), 44 + index * 2));
  writeFileSync(join(folder, `${name}.wav`), file);
}

/** Notes one after another. */
const run = (steps: number[], every: number, note: Omit<Note, 'from' | 'at'>): Note[] =>
  steps.map((step, index) => ({ ...note, from: pitch(step), at: index * every }));

/** Eight bars: a walking bass, broken chords above it, a melody in the second half, and a beat. */
function music() {
  const beat = 60 / 152;
  const chords = [
    [0, 3, 7, 12],
    [-4, 0, 3, 8],
    [3, 7, 10, 15],
    [-2, 2, 5, 10],
  ];
  const melody = [19, 15, 12, 15, 20, 19, 15, 12, 22, 19, 15, 19, 17, 14, 10, 14];
  const notes: Note[] = [];
  for (let bar = 0; bar < 8; bar++) {
    const chord = chords[bar % 4] ?? [];
    const start = bar * 4 * beat;
    for (let half = 0; half < 8; half++) {
      const at = start + (half * beat) / 2;
      const step = chord[[0, 1, 2, 3, 2, 1, 2, 3][half] ?? 0] ?? 0;
      notes.push({ at, length: beat * 0.7, from: pitch(step + 12), wave: round, volume: 0.16 });
      notes.push({ at, length: 0.05, from: 1, wave: noise, volume: half % 2 ? 0.1 : 0.04 });
      if (half % 2 === 0)
        notes.push({
          at,
          length: beat * 0.8,
          from: pitch((chord[0] ?? 0) - (half % 4 ? 12 : 24)),
          wave: hollow,
          volume: 0.22,
        });
    }
    for (const at of [start, start + 2 * beat]) notes.push({ at, length: 0.14, from: 150, to: 45, volume: 0.6 });
    if (bar >= 4)
      for (let quarter = 0; quarter < 4; quarter++)
        notes.push({
          at: start + quarter * beat,
          length: beat * 1.2,
          from: pitch(melody[(bar - 4) * 4 + quarter] ?? 0),
          volume: 0.2,
        });
  }
  write('background_music', 32 * beat, notes);
}

music();
write('correctCircle2', 0.3, run([15, 22], 0.07, { length: 0.22, wave: soft, volume: 0.5 }));
write('incorrectCircle2', 0.3, [{ length: 0.28, from: 190, to: 110, wave: hollow, volume: 0.5 }]);
write('bombSound', 0.7, [
  { length: 0.68, from: 1, wave: noise, volume: 0.6 },
  { length: 0.6, from: 160, to: 35, volume: 0.9 },
]);
write('heartSound', 0.5, run([12, 19, 24, 31], 0.06, { length: 0.3, wave: round, volume: 0.4 }));
write('endGameSound', 1.3, run([12, 8, 5, 0], 0.2, { length: 0.6, wave: soft, volume: 0.45 }));
write('newBestSound', 1.6, [
  ...run([12, 15, 19, 24, 19, 24, 27], 0.13, { length: 0.5, wave: soft, volume: 0.4 }),
  ...[12, 15, 19, 24].map((step) => ({ at: 0.92, length: 0.65, from: pitch(step + 12), wave: round, volume: 0.2 })),
]);
