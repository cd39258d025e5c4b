let underWay = false;

/** A payment still waits for its answer. */
export const isPaying = (): boolean => underWay;

/** What a payment takes, from the look at the server's bills to its answer. No other one begins meanwhile. */
export async function whilePaying<T>(pay: () => Promise<T>): Promise<T> {
  underWay = true;
  try {
    return await pay();
  } finally {
    underWay = false;
  }
}
