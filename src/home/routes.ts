import { Placeholder } from '@/core/Placeholder';
import { HomeScreen } from './HomeScreen';

export const routes = {
  HomeScreen: () => HomeScreen,
  MyPropertyScreen: () => Placeholder,
  MyPropertyDetailsScreen: () => Placeholder,
  DashboardScreen: () => Placeholder,
  GeneralInfoScreen: () => Placeholder,
  NotificationScreen: () => Placeholder,
};
