import { Global, isLumo } from '@/core/Global';
import { instant, readDate, showDate } from '@/core/helpers/dates';
import { asText } from '@/core/helpers/text';
import { newestBy } from '@/core/helpers/groups';
import { asList, type ClientAnnouncementData, type Id, type NoticeRecord } from '@/core/records';

/** The rules by which announcements, notices and events are shown, on the home screen and in their lists. */

/** The tag of records for the second brand's app; the default brand's has another. */
export const lumoTag = 'LUMO';
const brandTag = (): string => (isLumo() ? lumoTag : 'ALV Owner');

export const withTag = (records: NoticeRecord[] | undefined, tag = brandTag()): NoticeRecord[] =>
  asList(records).filter(({ type }) => asList(type).includes(tag));

/** Notices and events of a project remember whose they are: the developer's may have the same ids. */
export const withProject = (data: ClientAnnouncementData, project_id: Id): ClientAnnouncementData => ({
  ...data,
  project_announcement: asList(data.project_announcement).map((notice) => ({ ...notice, of_project: project_id })),
});

/** Members' contents are for those who are signed in. */
export const isForUser = ({ for_member }: { for_member?: Id }): boolean => Number(for_member) !== 1 || Global.LOGINDETECTED;

export const isActive = ({ status }: NoticeRecord): boolean => status === 'Active';

/** An event is on through its last day, whatever hour its end names. One without a readable end isn't over. */
export function isOver({ event_end_date }: Pick<NoticeRecord, 'event_end_date'>, now: Date): boolean {
  const end = readDate(event_end_date);
  end?.setHours(24, 0, 0, 0);
  return !!end && end <= now;
}

/** The two tabs of a list of notices, newest first. What ended more than six months ago is in neither. */
export function processAnnouncement(records: NoticeRecord[], now = new Date()) {
  const start = new Date(now).setMonth(now.getMonth() - 6);
  const tabOf = (record: NoticeRecord) => {
    const end = instant(record.end_date);
    if (record.category === 'news' && isActive(record)) return end >= now.getTime() ? 'upcoming' : end >= start && 'history';
    if (record.category === 'events') return isOver(record, now) ? end > start && 'history' : 'upcoming';
    return false;
  };
  const tabs = { upcoming: [] as NoticeRecord[], history: [] as NoticeRecord[] };
  for (const record of newestBy(records, ({ date }) => date)) {
    const tab = tabOf(record);
    if (tab) tabs[tab].push(record);
  }
  return tabs;
}

/** The beginning of a text. It may end inside an HTML tag. */
export function truncateText(text: string | undefined, limit: number): string {
  const all = asText(text);
  return all.length > limit ? `${all.slice(0, limit)}...` : all;
}

/** "5 Mar 2024" */
export const publicationDay = ({ date }: Pick<NoticeRecord, 'date'>): string => showDate(date, 'D MMM YYYY');

/** "by Management Office, 5 Mar 2024"; servers leave out either. */
export const publishedBy = (notice: NoticeRecord, comma = ', '): string =>
  [notice.name && `by ${notice.name}`, publicationDay(notice)].filter(Boolean).join(comma);
