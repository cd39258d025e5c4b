import { Placeholder } from '@/core/Placeholder';

export const routes = {
  VisitorManagementScreen: () => Placeholder,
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
