import { formatDate, readDate } from './dates';

/** A section of a list: records under what they share. */
export interface Group<T> {
  title: string;
  data: T[];
}

const timeOf = (date: string | null | undefined): number => readDate(date)?.getTime() ?? 0;

/** Newest first; what has no date comes last. */
export const newestBy = <T>(records: T[], dateOf: (record: T) => string | null | undefined): T[] =>
  records.slice().sort((a, b) => timeOf(dateOf(b)) - timeOf(dateOf(a)));

/** Groups stand in the order of their first records. Within a group the records keep their order. */
export function groupBy<T>(records: T[], titleOf: (record: T) => string): Group<T>[] {
  const groups = new Map<string, T[]>();
  for (const record of records) {
    const title = titleOf(record);
    const group = groups.get(title);
    if (group) group.push(record);
    else groups.set(title, [record]);
  }
  return [...groups].map(([title, data]) => ({ title, data }));
}

interface Days<T> {
  /** The date of a record as the server sends it. */
  dateOf: (record: T) => string | null | undefined;
  latestFirst: boolean;
  /** How the day is written. */
  form?: string;
}

/** Records under their days, as "05 Mar 2024". Those without a date stand at the end, under a dash. */
export function groupByDay<T>(records: T[], { dateOf, latestFirst, form = 'DD MMM YYYY' }: Days<T>): Group<T>[] {
  const direction = latestFirst ? -1 : 1;
  // Many records share a date: each is read once.
  const days = new Map<string, { title: string; time: number }>();
  const dayOf = (record: T) => {
    const text = dateOf(record) ?? '';
    let day = days.get(text);
    if (!day) {
      const date = readDate(text);
      day = date ? { title: formatDate(date, form), time: date.getTime() } : { title: '-', time: Infinity * direction };
      days.set(text, day);
    }
    return day;
  };
  const startOf = ({ data: [first] }: Group<T>) => (first === undefined ? 0 : dayOf(first).time);
  return groupBy(records, (record) => dayOf(record).title).sort((a, b) => (startOf(a) - startOf(b)) * direction);
}
