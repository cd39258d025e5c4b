/** One measured figure: always a ratio of two things that were measured in the same run. */
export interface Figure {
  name: string;
  ratio: number;
  /** What the ratio says, after the number: "times as long as an empty page". */
  meaning: string;
  aim: string;
  /** The two measured values. */
  times: [ours: number, other: number];
  /** Milliseconds when not given. */
  unit?: string;
}

/** `test:all` only tries whether each benchmark still runs. */
const once = !!process.env.BENCH_ONCE;

/** How often something is measured. */
export const rounds = (usual: number): number => (once ? 1 : usual);

export const median = (values: number[]): number => values.sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? 0;

/** Measures two things by turns, so that what else the machine does hits both, and gives their medians. */
export async function byTurns(
  usualRounds: number,
  ours: () => number | Promise<number>,
  other: () => number | Promise<number>,
): Promise<[number, number]> {
  const times: [number[], number[]] = [[], []];
  // The first round warms up.
  for (let round = once ? 1 : 0; round <= rounds(usualRounds); round++) {
    const pair = [await ours(), await other()] as const;
    if (round) pair.forEach((time, index) => times[index]?.push(time));
  }
  return [median(times[0]), median(times[1])];
}
