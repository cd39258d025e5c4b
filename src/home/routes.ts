import { Placeholder } from '@/core/Placeholder';

export const routes = {
  HomeScreen: () => Placeholder,
  MyPropertyScreen: () => Placeholder,
  MyPropertyDetailsScreen: () => Placeholder,
  DashboardScreen: () => Placeholder,
  GeneralInfoScreen: () => Placeholder,
  NotificationScreen: () => Placeholder,
};
