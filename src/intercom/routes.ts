import { Placeholder } from '@/core/Placeholder';
import { PanicButtonScreen } from './PanicButtonScreen';
import { PanicHistoryScreen } from './PanicHistoryScreen';

export const routes = {
  IntercomListScreen: () => Placeholder,
  IntercomDetailsScreen: () => Placeholder,
  IntercomCallScreen: () => Placeholder,
  IntercomAnswerScreen: () => Placeholder,
  IntercomAnswerRejectScreen: () => Placeholder,
  ContactUsScreen: () => Placeholder,
  PanicButtonScreen: () => PanicButtonScreen,
  PanicHistoryScreen: () => PanicHistoryScreen,
  PermissionScreen: () => Placeholder,
};
