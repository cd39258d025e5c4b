import { Placeholder } from '@/core/Placeholder';

export const routes = {
  InboxScreen: () => Placeholder,
  AnnouncementScreen: () => Placeholder,
  AnnouncementDetailsScreen: () => Placeholder,
  CommunityNoticeScreen: () => Placeholder,
  CommunityNoticeDetailsScreen: () => Placeholder,
  EventDetailsScreen: () => Placeholder,
  EventRegisterScreen: () => Placeholder,
  EventOTPScreen: () => Placeholder,
  EventCodeScreen: () => Placeholder,
  EventAlertScreen: () => Placeholder,
  ProjectProgressMainScreen: () => Placeholder,
  ProjectProgressImageGallery: () => Placeholder,
};
