import { formatDate, readDate } from '@/core/helpers/dates';
import { groupBy } from '@/core/helpers/groups';
import { asText } from '@/core/helpers/text';
import { Global } from '@/core/Global';
import { createdTime, newestFirst, waitsOnPhone, type IssueRecord } from '@/core/records';
import { displayStatus, getStatusColor } from '@/kit/issueStatuses';

/** How a unit's issues are grouped in its list. */

export const groupings = ['Status', 'Location', 'Date'] as const;
export type Grouping = (typeof groupings)[number];

export interface IssueGroup {
  /** What its issues share, as they hold it. */
  key: string;
  title: string;
  colour: string;
  /** Newest first. */
  data: IssueRecord[];
}

/** The day on which an issue was lodged, as lists show it. */
export function lodgedDay(day: string | undefined): string {
  const date = readDate(day, 'DD/MM/YYYY');
  return date ? formatDate(date, 'DD MMM YYYY') : (day ?? '');
}

/** The order of status groups, by upper-case names. Names that aren't here come last. */
const ranks: string[][] = [
  ['LODGED'],
  ['NEW'],
  ['PENDING START'],
  ['PENDING ACCESS'],
  ['NOT ME'],
  ['REASSIGN'],
  ['W.I.P'],
  ['REDO'],
  ['COMPLETED'],
  ['CLOSE INTERNAL'],
  ['PENDING OWNER ACCEPTANCE'],
  ['CLOSE EXTERNAL'],
  ['VOID'],
  ['REJECT', 'DECLINE'],
];

function rank(name: string): number {
  const place = ranks.findIndex((names) => names.includes(name.toUpperCase()));
  return place < 0 ? ranks.length : place;
}

/** Compares two status groups whose member `key` holds a title with the status as its `name`. */
export function sortTitleWithCount<Key extends string>(key: Key, order: 'asc' | 'desc' = 'asc') {
  type Group = { [key in Key]?: { name?: string } };
  return (a: Group, b: Group): number => {
    if (!a[key] || !b[key]) return 0;
    const [first, second] = [a[key].name ?? '', b[key].name ?? ''];
    let result = Math.sign(rank(first) - rank(second));
    if (rank(first) === ranks.length && rank(second) === ranks.length) result = first > second ? 1 : first < second ? -1 : 0;
    return order === 'desc' ? -result : result;
  };
}

/** What the server calls closed goes by several names, which share one place. */
const closed = ['CLOSED', 'CLOSE'];
const byRank = sortTitleWithCount('status');
const nameOf = ({ key }: IssueGroup) => ({ status: { name: key } });
const rankOf = ({ key }: IssueGroup) => {
  const name = key.toUpperCase();
  return { status: { name: closed.includes(name) ? 'CLOSE EXTERNAL' : name } };
};

/** Names are compared as they stand in a heading, with a colon and the count: "Bedroom 2" comes before "Bedroom". */
function compareValues(...groups: [IssueGroup, IssueGroup]): number {
  const [a, b] = groups.map(({ key, data }) => `${key.toUpperCase()}:${data.length}`) as [string, string];
  return a < b ? -1 : a > b ? 1 : 0;
}

interface Rule {
  key: (issue: IssueRecord) => string | undefined;
  title: (key: string) => string;
  order: (a: IssueGroup, b: IssueGroup) => number;
}

const rules: Record<Grouping, Rule> = {
  Status: {
    key: ({ status_external }) => status_external,
    title: displayStatus,
    order: (a, b) => byRank(rankOf(a), rankOf(b)),
  },
  Location: {
    key: ({ location_name }) => location_name,
    title: (name) => name,
    order: compareValues,
  },
  Date: {
    key: ({ created_at }) => created_at,
    title: lodgedDay,
    order: ({ data: [a] }, { data: [b] }) => (a && b ? createdTime(b) - createdTime(a) : 0),
  },
};

/** A status has the colour that the server gives it. Issues that wait on the phone are grey and would hide it. */
function statusColour(issues: IssueRecord[]): string | undefined {
  const newest = issues.find((issue) => !waitsOnPhone(issue));
  return newest ? newest.status_ex_color : Global.COLOR_OFFLINE;
}

export interface GroupOptions {
  /** The heading's colour where the status gives none. */
  colour?: string;
  /** Locations stand in the order of their newest issues instead of by name. */
  newestLocationFirst?: boolean;
  /** Statuses go by their names alone: without the server's colours, and without its several names for what is closed. */
  statusByName?: boolean;
}

export function groupIssues(
  issues: IssueRecord[],
  by: Grouping,
  { colour = '#000000', newestLocationFirst, statusByName }: GroupOptions = {},
): IssueGroup[] {
  const { key: keyOf, title, order } = rules[by];
  const colourOf = (key: string, data: IssueRecord[]) => (statusByName ? getStatusColor(key) : statusColour(data));
  const found = groupBy(issues, (issue) => asText(keyOf(issue))).map(({ title: key, data: members }) => {
    const data = newestFirst(members);
    return { key, title: title(key) || '-', colour: (by === 'Status' && colourOf(key, data)) || colour, data };
  });
  if (newestLocationFirst && by === 'Location') return found;
  return found.sort(statusByName && by === 'Status' ? (a, b) => byRank(nameOf(a), nameOf(b)) : order);
}
