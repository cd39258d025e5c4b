import type { NoticeRecord } from '@/core/records';
import { readList } from '@/core/storage/store';
import { NoticeDetails } from './NoticeDetails';
import { publicationDay } from './shownNotices';

/** An announcement of the developer. */
export class AnnouncementDetailsScreen extends NoticeDetails {
  protected title = "What's New Details";
  protected list = 'client_announcement' as const;
  protected keptList = () => readList<NoticeRecord>('ANNOUNCEMENT');
  protected facts = (notice: Partial<NoticeRecord>) => ({ calendar: publicationDay(notice), clock: notice.time });
}
