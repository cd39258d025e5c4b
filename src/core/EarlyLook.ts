import type { Screen } from './Screen';

/**
 * What a press needs to know of the server, asked for while the user still reads or fills in the page: the press then
 * needn't wait for it.
 *
 *     private early = new EarlyLook(this, () => this.fetchForm(quietly), 30_000);
 *     // With each change
 *     this.early.begin();
 *     // With the press
 *     const form = (await this.early.take()) ?? (await this.fetchForm());
 */
export class EarlyLook<T> {
  private last?: { at: number; found: Promise<T> };

  constructor(
    private readonly screen: Pick<Screen, 'firstAnswer'>,
    private readonly look: () => Promise<T>,
    /** How long an answer holds, in milliseconds. */
    private readonly freshness: number,
  ) {}

  private get fresh() {
    return this.last && Date.now() - this.last.at < this.freshness ? this.last : undefined;
  }

  begin(): void {
    this.last = this.fresh ?? { at: Date.now(), found: this.look() };
  }

  /** The answer, for one press. Nothing when it is old or takes too long. */
  async take(): Promise<T | undefined> {
    const { fresh } = this;
    this.last = undefined;
    return fresh && this.screen.firstAnswer([fresh.found]);
  }
}
