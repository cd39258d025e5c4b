import { UnusedScreen } from '@/kit/UnusedScreen';
import { ContactUsScreen } from './ContactUsScreen';
import { IntercomAnswerScreen } from './IntercomAnswerScreen';
import { IntercomCallScreen } from './IntercomCallScreen';
import { IntercomDetailsScreen } from './IntercomDetailsScreen';
import { IntercomListScreen } from './IntercomListScreen';
import { PanicButtonScreen } from './PanicButtonScreen';
import { PanicHistoryScreen } from './PanicHistoryScreen';

export const routes = {
  IntercomListScreen: () => IntercomListScreen,
  IntercomDetailsScreen: () => IntercomDetailsScreen,
  IntercomCallScreen: () => IntercomCallScreen,
  IntercomAnswerScreen: () => IntercomAnswerScreen,
  IntercomAnswerRejectScreen: () => UnusedScreen,
  ContactUsScreen: () => ContactUsScreen,
  PanicButtonScreen: () => PanicButtonScreen,
  PanicHistoryScreen: () => PanicHistoryScreen,
  PermissionScreen: () => UnusedScreen,
};
