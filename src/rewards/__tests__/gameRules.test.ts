import { clockBonus, Game, type GameState } from '../game/gameRules';

let game: Game;
const sounds: string[] = [];

/** A round in which an alien waits on cell 0 and a clock on cell 1. */
function begin(change: Partial<GameState> = {}) {
  sounds.length = 0;
  game = new Game((sound) => sounds.push(sound));
  Object.assign(game.state, { target: 0, clock: 1, ...change });
  game.startGame();
}

beforeEach(() => {
  jest.useFakeTimers();
  // No clock appears by itself, and every new target is an alien.
  jest.spyOn(Math, 'random').mockReturnValue(0.9);
});
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

test.each<[string, Partial<GameState>, cell: number, Partial<GameState>]>([
  ['an alien gives points', { score: 10 }, 0, { score: 30, hits: 1, penalties: 0, hit: 0 }],
  ['a rocket costs as many', { score: 30, isRocket: true }, 0, { score: 10, hits: 0, penalties: 1, miss: 0 }],
  ['nobody falls below 0', { score: 10, isRocket: true }, 0, { score: 0, penalties: 1 }],
  ['a clock gives time', { score: 10, timeLeft: 30 }, 1, { score: 10, timeLeft: 30 + clockBonus, bonus: true, penalties: 0 }],
  ['an empty cell costs points', { score: 30, timeLeft: 16 }, 5, { score: 20, timeLeft: 16, penalties: 1, miss: 5 }],
  ['late in the round also time', { score: 30, timeLeft: 15 }, 5, { score: 20, timeLeft: 12, over: false }],
  ['and in the end the round', { score: 30, timeLeft: 3 }, 5, { score: 20, timeLeft: 0, penalties: 1, over: true }],
])('%s', (_, before, cell, after) => {
  begin(before);
  game.handleCellPress(cell);
  expect(game.state).toMatchObject(after);
});

test('a round takes 30 seconds; each change of the time begins a new second', () => {
  begin();
  jest.advanceTimersByTime(29_999);
  expect(game.state).toMatchObject({ timeLeft: 1, over: false });
  jest.advanceTimersByTime(1);
  expect(game.state).toMatchObject({ timeLeft: 0, over: true });
  expect(sounds).toEqual(['endGameSound']);

  begin({ timeLeft: 10 });
  jest.advanceTimersByTime(900);
  game.handleCellPress(5);
  jest.advanceTimersByTime(900);
  expect(game.state.timeLeft).toBe(7);
});

test('a rocket is gone after a moment, an alien waits', () => {
  begin();
  // The next target is a rocket on the first cell, with a clock beside it.
  jest.spyOn(Math, 'random').mockReturnValue(0);
  game.handleCellPress(0);
  jest.advanceTimersByTime(500);
  expect(game.state).toMatchObject({ target: 0, isRocket: true, clock: 1, hit: undefined });
  jest.spyOn(Math, 'random').mockReturnValue(0.9);
  jest.advanceTimersByTime(600);
  expect(game.state).toMatchObject({ target: 13, isRocket: false, clock: undefined });
  jest.advanceTimersByTime(5000);
  expect(game.state).toMatchObject({ target: 13, isRocket: false });
});

test('after the end no tap counts and nothing moves, whatever was under way', () => {
  begin({ score: 340 });
  game.handleCellPress(0);
  game.endGame();
  const result = game.state;
  expect(result).toMatchObject({ score: 360, timeLeft: 30, over: true });
  for (const cell of [0, 1, 5]) game.handleCellPress(cell);
  game.endGame();
  jest.advanceTimersByTime(60_000);
  expect(game.state).toBe(result);
  expect(sounds).toEqual(['correctCircle2', 'newBestSound']);
});
