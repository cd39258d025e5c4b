import { Placeholder } from '@/core/Placeholder';

export const routes = {
  IntercomListScreen: () => Placeholder,
  IntercomDetailsScreen: () => Placeholder,
  IntercomCallScreen: () => Placeholder,
  IntercomAnswerScreen: () => Placeholder,
  IntercomAnswerRejectScreen: () => Placeholder,
  ContactUsScreen: () => Placeholder,
  PanicButtonScreen: () => Placeholder,
  PanicHistoryScreen: () => Placeholder,
  PermissionScreen: () => Placeholder,
};
