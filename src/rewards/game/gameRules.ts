/**
 * The rules of the tap game. An alien waits on one of fifteen cells and gives points; now and then a rocket
 * takes its place for a moment, which costs some, as does a tap beside them. Clocks give time.
 */

export interface GameState {
  score: number;
  /** In seconds. */
  timeLeft: number;
  /** Aliens that were hit. */
  hits: number;
  /** Rockets and empty cells that were. */
  penalties: number;
  /** The cell with the alien, or the rocket. */
  target: number;
  isRocket: boolean;
  /** The cell with a clock. */
  clock?: number;
  /** The cells that flash after a tap. */
  hit?: number;
  miss?: number;
  /** A clock has just been tapped. */
  bonus: boolean;
  over: boolean;
}

export type GameSound = 'correctCircle2' | 'incorrectCircle2' | 'bombSound' | 'heartSound' | 'endGameSound' | 'newBestSound';

export const cellCount = 15;
/** The last row has no clocks. */
const clockCells = 12;
/** Seconds that a clock gives. */
export const clockBonus = 5;
/** From this score on the end sounds like a triumph. */
const triumph = 350;

const draw = (cells: number) => Math.floor(Math.random() * cells);

export class Game {
  state: GameState = {
    score: 0,
    timeLeft: 30,
    hits: 0,
    penalties: 0,
    target: draw(cellCount),
    isRocket: false,
    bonus: false,
    over: false,
  };
  private timers = new Set<ReturnType<typeof setTimeout>>();
  private countdown?: ReturnType<typeof setTimeout>;
  private watchers = new Set<() => void>();

  constructor(private play: (sound: GameSound) => void) {}

  /** Calls somebody at each change of the state. The returned function ends that. */
  watch = (onChange: () => void): (() => void) => {
    this.watchers.add(onChange);
    return () => this.watchers.delete(onChange);
  };

  private set(change: Partial<GameState>): void {
    this.state = { ...this.state, ...change };
    this.watchers.forEach((onChange) => onChange());
  }

  private after(milliseconds: number, act: () => void): void {
    const timer = setTimeout(() => {
      this.timers.delete(timer);
      act();
    }, milliseconds);
    this.timers.add(timer);
  }

  startGame(): void {
    this.changeTime(this.state.timeLeft);
  }

  /** The next second begins with each change of the time. */
  private changeTime(timeLeft: number): void {
    clearTimeout(this.countdown);
    this.set({ timeLeft });
    if (timeLeft <= 0) return this.endGame();
    this.countdown = setTimeout(() => this.changeTime(timeLeft - 1), 1000);
  }

  private spawnTarget = (): void => {
    const target = draw(cellCount);
    const isRocket = Math.random() < 0.5;
    const free = Array.from({ length: clockCells }, (_, cell) => cell).filter((cell) => cell !== target);
    this.set({ target, isRocket, clock: Math.random() < 0.3 ? free[draw(free.length)] : undefined });
    if (isRocket) this.after(600, this.spawnTarget);
  };

  handleCellPress = (cell: number): void => {
    const { over, target, isRocket, clock, score, hits, penalties, timeLeft } = this.state;
    if (over) return;
    if (cell === target && !isRocket) {
      this.set({ score: score + 20, hits: hits + 1, hit: cell });
      this.play('correctCircle2');
      this.after(500, () => {
        this.set({ hit: undefined });
        this.spawnTarget();
      });
    } else if (cell === target) {
      this.set({ score: Math.max(0, score - 20), penalties: penalties + 1, miss: cell });
      this.play('bombSound');
      this.after(500, () => {
        this.set({ miss: undefined });
        this.spawnTarget();
      });
    } else if (cell === clock) {
      this.set({ bonus: true });
      this.changeTime(timeLeft + clockBonus);
      this.play('heartSound');
      this.after(500, () => this.set({ clock: undefined }));
      this.after(1100, () => this.set({ bonus: false }));
    } else {
      this.set({ score: Math.max(0, score - 10), penalties: penalties + 1, miss: cell });
      this.after(500, () => this.set({ miss: undefined }));
      if (timeLeft <= 15) this.changeTime(Math.max(0, timeLeft - 3));
      this.play('incorrectCircle2');
    }
  };

  /** However it ends, the result stays. */
  endGame = (): void => {
    if (this.state.over) return;
    this.stop();
    this.set({ over: true });
    this.play(this.state.score >= triumph ? 'newBestSound' : 'endGameSound');
  };

  /** Nothing happens by itself any more. */
  stop(): void {
    clearTimeout(this.countdown);
    this.timers.forEach(clearTimeout);
    this.timers.clear();
  }
}
