import { Placeholder } from '@/core/Placeholder';
import { VisitorManagementScreen } from './VisitorManagementScreen';

export const routes = {
  VisitorManagementScreen: () => VisitorManagementScreen,
  RegisterNewVisitorScreen: () => Placeholder,
  RegisterFromFavouriteScreen: () => Placeholder,
  AddNewVisitorScreen: () => Placeholder,
  EditVisitorScreen: () => Placeholder,
  EditFavouriteVisitorScreen: () => Placeholder,
  FavouriteVisitorListScreen: () => Placeholder,
  AddFavouriteVisitorScreen: () => Placeholder,
  VisitorDetailsScreen: () => Placeholder,
  VisitorPassScreen: () => Placeholder,
};
