/** How long a request waits for its reply, in milliseconds. */

const limit = 45_000;
/** Files get as long as a slow line needs for them, which carries so many bytes in a millisecond. */
const slowLine = 32;

export const patienceFor = (fileBytes: number): number => limit + fileBytes / slowLine;

/** Runs an operation against a timer; the first to finish decides. */
export function timeoutPromise<T>(operation: Promise<T>, milliseconds: number, failure: Error): Promise<T> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(failure), milliseconds);
    operation.then(resolve, reject).finally(() => clearTimeout(timer));
  });
}
