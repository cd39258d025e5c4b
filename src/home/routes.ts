import { DashboardScreen } from './dashboard/DashboardScreen';
import { HomeScreen } from './HomeScreen';
import { GeneralInfoScreen } from './property/GeneralInfoScreen';
import { MyPropertyDetailsScreen } from './property/MyPropertyDetailsScreen';
import { MyPropertyScreen } from './property/MyPropertyScreen';

export const routes = {
  HomeScreen: () => HomeScreen,
  MyPropertyScreen: () => MyPropertyScreen,
  MyPropertyDetailsScreen: () => MyPropertyDetailsScreen,
  DashboardScreen: () => DashboardScreen,
  GeneralInfoScreen: () => GeneralInfoScreen,
};
