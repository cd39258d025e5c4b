import { encodeAddress } from '@/platform/fileNames';
import { send } from '@/platform/http';
import { asList } from '@/core/records';
import { initializeFormState, isOnServer } from './answers';
import type { EformAnswer, EformField } from './records';

/**
 * One byte is enough to know. Some servers send the whole picture all the same: unread it would take up one of the few
 * connections of a browser. Another failure doesn't say that there is no such file.
 */
const isLost = (address: string): Promise<boolean> =>
  send(encodeAddress(address), { headers: { Range: 'bytes=0-0' } }).then(
    ({ status, body }) => {
      body?.cancel().catch(() => undefined);
      return status === 404 || status === 410;
    },
    () => false,
  );

/** What the server has saved, without the pictures whose files it no longer has: those can't go back to it. */
export async function withoutLostPictures(fields: EformField[] | undefined, saved: EformAnswer[]): Promise<EformAnswer[]> {
  const answers = initializeFormState(asList(fields), saved);
  const lost = await Promise.all(
    saved.map(async ({ item_id }) => {
      const answer = answers[String(item_id)];
      return isOnServer(answer) && (await isLost(answer.uri));
    }),
  );
  return saved.filter((_, index) => !lost[index]);
}
