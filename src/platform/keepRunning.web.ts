/** Browsers decide by themselves what goes on in a hidden tab. */
export function keepRunning(): void {}
