import type { Dialogs } from '@/core/dialogs';

let underWay = false;

/** What a payment takes, from the look at the server's bills to its answer. Another one is refused meanwhile. */
export async function onePaymentAtATime<T>(
  screen: Pick<Dialogs, 'alertDialog'>,
  pay: () => Promise<T | undefined>,
): Promise<T | undefined> {
  if (underWay) {
    screen.alertDialog('Alert', 'Your last payment is still being processed. Look at your bills before you pay again.');
    return undefined;
  }
  underWay = true;
  try {
    return await pay();
  } finally {
    underWay = false;
  }
}
