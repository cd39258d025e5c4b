import { DirectoryScreen } from './DirectoryScreen';
import { EditServiesScreen } from './EditServiesScreen';
import { FeaturedPropertiesDetailsScreen } from './FeaturedPropertiesDetailsScreen';
import { FeaturedPropertiesScreen } from './FeaturedPropertiesScreen';
import { PromotionsScreen } from './PromotionsScreen';
import { RetailsScreen } from './RetailsScreen';
import { ThirdServiceDetailsScreen } from './ThirdServiceDetailsScreen';
import { ThirdServiceListScreen } from './ThirdServiceListScreen';
import { ThirdServicesAddScreen } from './ThirdServicesAddScreen';
import { ThirdServicesPDF } from './ThirdServicesPDF';
import { ThirdServicesScreen } from './ThirdServicesScreen';

export const routes = {
  FeaturedPropertiesScreen: () => FeaturedPropertiesScreen,
  FeaturedPropertiesDetailsScreen: () => FeaturedPropertiesDetailsScreen,
  RetailsScreen: () => RetailsScreen,
  PromotionsScreen: () => PromotionsScreen,
  DirectoryScreen: () => DirectoryScreen,
  ThirdServicesScreen: () => ThirdServicesScreen,
  ThirdServiceListScreen: () => ThirdServiceListScreen,
  ThirdServiceDetailsScreen: () => ThirdServiceDetailsScreen,
  ThirdServicesAddScreen: () => ThirdServicesAddScreen,
  EditServiesScreen: () => EditServiesScreen,
  ThirdServicesPDF: () => ThirdServicesPDF,
};
