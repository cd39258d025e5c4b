import { MaintenanceScreen } from '../MaintenanceScreen';
import { Placeholder } from '../Placeholder';
import { SplashScreen } from '../SplashScreen';

export const routes = {
  MaintenanceScreen: () => MaintenanceScreen,
  ImageDisplay: () => Placeholder,
  ZoomView: () => Placeholder,
  ImageGallery: () => Placeholder,
  ImageCanvas: () => Placeholder,
  PDF_Reader: () => Placeholder,
  SplashScreen: () => SplashScreen,
};
