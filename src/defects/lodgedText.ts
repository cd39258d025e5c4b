import { getLanguage } from '@/core/getLanguage';
import { getCurrentDate } from '@/core/helpers/dates';
import { readData, storeData } from '@/core/storage/store';

/** What the owner is told of an issue that the server took: with its message, once each morning and once each afternoon. */
export function lodgedText(message = ''): string {
  const halfDay = (text: string) => {
    const [day, , half] = text.split(' ');
    return `${day} ${half}`;
  };
  const done = `${getLanguage('ISSUE_SUCCESS_LABEL')}.`;
  const now = getCurrentDate();
  if (halfDay(readData('ADDISSUE_DATEOFSUBMITDATE')) === halfDay(now)) return done;
  storeData('ADDISSUE_DATEOFSUBMITDATE', now);
  return message ? `${done}\n\n${message}` : done;
}
