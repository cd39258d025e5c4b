/**
 * Answers don't come in the order in which they were asked for. An older one never replaces a newer one, nor what was
 * changed since it was asked for:
 *
 *     const isNews = turns.asks('bills');
 *     const bills = await …;
 *     if (isNews()) show(bills);
 */
export function inTurn() {
  let turns = 0;
  const newest = new Map<string, number>();
  return {
    asks(what: string): () => boolean {
      const turn = ++turns;
      return () => {
        if (turn < (newest.get(what) ?? 0)) return false;
        newest.set(what, turn);
        return true;
      };
    },
    hasChanged(what: string): void {
      newest.set(what, ++turns);
    },
  };
}
