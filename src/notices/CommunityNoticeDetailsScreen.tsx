import type { ClientAnnouncementData, NoticeRecord } from '@/core/records';
import { readRecord } from '@/core/storage/store';
import { NoticeDetails } from './NoticeDetails';
import { publicationDay } from './shownNotices';

/** A notice of the management. */
export class CommunityNoticeDetailsScreen extends NoticeDetails {
  protected title = 'Community Notice Details';
  protected list = 'project_announcement' as const;
  protected keptList = () => readRecord<ClientAnnouncementData>('COMMUNITYNOTICE')?.project_announcement;
  protected facts = (notice: Partial<NoticeRecord>) => ({ calendar: publicationDay(notice) });
  protected enlarges = true;
}
