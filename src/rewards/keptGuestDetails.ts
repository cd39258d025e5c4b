import type { GuestDetails } from '@/kit';
import { asList } from '@/core/records';
import { isOwnEntry, ownDetails } from '@/core/session/ownDetails';
import { readData, readPlain, storeData } from '@/core/storage/store';

/** What the user entered last when registering for a reward, as a list of titled entries. */
type SurveyDetailList = { title: string; data: string | [string] }[];

const titles: [keyof GuestDetails, string][] = [
  ['strName', 'Name'],
  ['strEmail', 'Email Address'],
  ['strPhone', 'Phone Number'],
  ['strOccupation', 'Occupation'],
  ['strRace', 'Race'],
  ['strAge', 'Age'],
];

/** Who was signed in when they were entered; empty for a guest. */
const author = 'REWARD_DATA_BY';

/** The server knows most age groups with a blank behind them. */
export const sentAge = (age: string): string => (['20 - 30', '41 - 50', '51 and above'].includes(age) ? `${age} ` : age);

export function keepDetails(details: GuestDetails): void {
  const dataOf = (key: keyof GuestDetails): string | [string] => {
    const text = details[key];
    if (key === 'strPhone') return [text];
    return key === 'strAge' ? sentAge(text) : text;
  };
  const list: SurveyDetailList = titles.map(([key, title]) => ({ title, data: dataOf(key) }));
  storeData('REWARD_DATA', JSON.stringify(list));
  storeData(author, String(ownDetails().id));
}

/** Texts as they were kept; empty where there are none, or where somebody else has entered them. */
export function keptDetails(): GuestDetails {
  const list = asList(readPlain<SurveyDetailList>('REWARD_DATA'));
  const textOf = (title: string) => [list.find((entry) => entry.title === title)?.data ?? ''].flat()[0]?.trimEnd() ?? '';
  const isOwn = isOwnEntry({ user_id: readData(author), phone: textOf('Phone Number'), email: textOf('Email Address') });
  return Object.fromEntries(titles.map(([key, title]) => [key, isOwn ? textOf(title) : ''])) as unknown as GuestDetails;
}
