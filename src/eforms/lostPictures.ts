import { encodeAddress } from '@/platform/fileNames';
import { send } from '@/platform/http';
import { asList } from '@/core/records';
import { initializeFormState, isOnServer } from './answers';
import type { EformAnswer, EformField } from './records';

/** One byte is enough to know; some servers would send the whole picture. Another failure doesn't say that there is no such file. */
async function isLost(address: string): Promise<boolean> {
  const end = new AbortController();
  try {
    const { status } = await send(encodeAddress(address), { headers: { Range: 'bytes=0-0' }, signal: end.signal });
    return status === 404 || status === 410;
  } catch {
    return false;
  } finally {
    end.abort();
  }
}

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
