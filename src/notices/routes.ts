import { UnusedScreen } from '@/kit/UnusedScreen';
import { AnnouncementDetailsScreen } from './AnnouncementDetailsScreen';
import { AnnouncementScreen } from './AnnouncementScreen';
import { CommunityNoticeDetailsScreen } from './CommunityNoticeDetailsScreen';
import { CommunityNoticeScreen } from './CommunityNoticeScreen';
import { EventCodeScreen } from './EventCodeScreen';
import { EventDetailsScreen } from './EventDetailsScreen';
import { EventRegisterScreen } from './EventRegisterScreen';
import { InboxScreen } from './InboxScreen';
import { NotificationScreen } from './NotificationScreen';
import { ProjectProgressImageGallery } from './ProjectProgressImageGallery';
import { ProjectProgressMainScreen } from './ProjectProgressMainScreen';

export const routes = {
  InboxScreen: () => InboxScreen,
  NotificationScreen: () => NotificationScreen,
  AnnouncementScreen: () => AnnouncementScreen,
  AnnouncementDetailsScreen: () => AnnouncementDetailsScreen,
  CommunityNoticeScreen: () => CommunityNoticeScreen,
  CommunityNoticeDetailsScreen: () => CommunityNoticeDetailsScreen,
  EventDetailsScreen: () => EventDetailsScreen,
  EventRegisterScreen: () => EventRegisterScreen,
  EventOTPScreen: () => UnusedScreen,
  EventCodeScreen: () => EventCodeScreen,
  EventAlertScreen: () => UnusedScreen,
  ProjectProgressMainScreen: () => ProjectProgressMainScreen,
  ProjectProgressImageGallery: () => ProjectProgressImageGallery,
};
