/**
 * Nothing is paid twice. Once a payment was tried, bills that the app knows may be paid without its knowledge:
 * the answer was lost, or the bank needed longer than the owner stayed on its page. So the hub loads anew, and a
 * further payment is sent only after a look at the server's bills.
 */
let tried = 0;
let underWay = false;

/** How many payments were tried since the app started. */
export const triedPayments = (): number => tried;

/** Sends a payment, unless another one still waits for its answer. */
export async function payOnce<T>(send: () => Promise<T>): Promise<T | undefined> {
  if (underWay) return undefined;
  underWay = true;
  try {
    return await send();
  } finally {
    tried++;
    underWay = false;
  }
}
