import type { Screen } from './Screen';

/**
 * What a press needs to know of the server, asked for while the user still reads or fills in the page: the press then
 * needn't wait for it.
 *
 *     private early = new EarlyLook(this, () => this.fetchForm(quietly), 30_000);
 *     // With each change
 *     this.early.begin();
 *     // With the press, which waits for some seconds at most
 *     this.early.begin();
 *     const form = await this.early.take();
 */
export class EarlyLook<T> {
  private last?: { at: number; found: Promise<T | undefined> };

  constructor(
    private readonly screen: Pick<Screen, 'answerSoon'>,
    private readonly look: () => Promise<T | undefined>,
    /** How long an answer holds, in milliseconds. */
    private readonly freshness: number,
  ) {}

  private get fresh() {
    return this.last && Date.now() - this.last.at < this.freshness ? this.last : undefined;
  }

  begin(): void {
    if (this.fresh) return;
    const begun = { at: Date.now(), found: this.look() };
    this.last = begun;
    // What failed is asked for again.
    void begun.found.then((found) => (found === undefined && this.last === begun ? this.forget() : undefined));
  }

  /** The page was loaded anew: what was asked for before is older. */
  forget(): void {
    this.last = undefined;
  }

  /** The answer, for one press. Nothing when it is old or takes too long. */
  async take(): Promise<T | undefined> {
    const { fresh } = this;
    this.forget();
    return fresh && this.screen.answerSoon(fresh.found);
  }
}
