import { Placeholder } from '@/core/Placeholder';
import { AnnouncementDetailsScreen } from './AnnouncementDetailsScreen';
import { AnnouncementScreen } from './AnnouncementScreen';
import { CommunityNoticeDetailsScreen } from './CommunityNoticeDetailsScreen';
import { CommunityNoticeScreen } from './CommunityNoticeScreen';
import { EventCodeScreen } from './EventCodeScreen';
import { EventDetailsScreen } from './EventDetailsScreen';
import { EventRegisterScreen } from './EventRegisterScreen';
import { InboxScreen } from './InboxScreen';

export const routes = {
  InboxScreen: () => InboxScreen,
  AnnouncementScreen: () => AnnouncementScreen,
  AnnouncementDetailsScreen: () => AnnouncementDetailsScreen,
  CommunityNoticeScreen: () => CommunityNoticeScreen,
  CommunityNoticeDetailsScreen: () => CommunityNoticeDetailsScreen,
  EventDetailsScreen: () => EventDetailsScreen,
  EventRegisterScreen: () => EventRegisterScreen,
  EventOTPScreen: () => Placeholder,
  EventCodeScreen: () => EventCodeScreen,
  EventAlertScreen: () => Placeholder,
  ProjectProgressMainScreen: () => Placeholder,
  ProjectProgressImageGallery: () => Placeholder,
};
