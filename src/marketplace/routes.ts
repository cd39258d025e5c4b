import { Placeholder } from '@/core/Placeholder';

export const routes = {
  FeaturedPropertiesScreen: () => Placeholder,
  FeaturedPropertiesDetailsScreen: () => Placeholder,
  RetailsScreen: () => Placeholder,
  PromotionsScreen: () => Placeholder,
  DirectoryScreen: () => Placeholder,
  ThirdServicesScreen: () => Placeholder,
  ThirdServiceListScreen: () => Placeholder,
  ThirdServiceDetailsScreen: () => Placeholder,
  ThirdServicesAddScreen: () => Placeholder,
  EditServiesScreen: () => Placeholder,
  ThirdServicesPDF: () => Placeholder,
};
