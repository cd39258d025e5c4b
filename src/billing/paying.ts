/**
 * Nothing is paid twice. Each payment, also one that got no answer, may have changed the bills that the app
 * knows: until they have loaded anew, the next one is sent only after a look at the server's.
 */
let payments = 0;
/** How many payments the bills that the app knows have seen. */
let seen = 0;
let underWay = false;

export const areBillsCurrent = (): boolean => seen === payments;

/** To be called when bills are asked for; the function that it gives, when all of them have come. */
export function askForBills(): () => void {
  const asked = payments;
  return () => {
    seen = Math.max(seen, asked);
  };
}

/** Sends a payment, unless another one still waits for its answer. */
export async function payOnce<T>(send: () => Promise<T>): Promise<T | undefined> {
  if (underWay) return undefined;
  underWay = true;
  try {
    return await send();
  } finally {
    payments++;
    underWay = false;
  }
}
