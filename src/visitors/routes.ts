import { UnusedScreen } from '@/kit/UnusedScreen';
import { AddFavouriteVisitorScreen } from './AddFavouriteVisitorScreen';
import { EditFavouriteVisitorScreen } from './EditFavouriteVisitorScreen';
import { FavouriteVisitorListScreen } from './FavouriteVisitorListScreen';
import { RegisterFromFavouriteScreen } from './RegisterFromFavouriteScreen';
import { RegisterNewVisitorScreen } from './RegisterNewVisitorScreen';
import { VisitorDetailsScreen } from './VisitorDetailsScreen';
import { VisitorManagementScreen } from './VisitorManagementScreen';
import { VisitorPassScreen } from './VisitorPassScreen';

export const routes = {
  VisitorManagementScreen: () => VisitorManagementScreen,
  RegisterNewVisitorScreen: () => RegisterNewVisitorScreen,
  RegisterFromFavouriteScreen: () => RegisterFromFavouriteScreen,
  AddNewVisitorScreen: () => UnusedScreen,
  EditVisitorScreen: () => UnusedScreen,
  EditFavouriteVisitorScreen: () => EditFavouriteVisitorScreen,
  FavouriteVisitorListScreen: () => FavouriteVisitorListScreen,
  AddFavouriteVisitorScreen: () => AddFavouriteVisitorScreen,
  VisitorDetailsScreen: () => VisitorDetailsScreen,
  VisitorPassScreen: () => VisitorPassScreen,
};
