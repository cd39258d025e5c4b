import { MaintenanceScreen } from '../MaintenanceScreen';
import { Placeholder } from '../Placeholder';

export const routes = {
  MaintenanceScreen: () => MaintenanceScreen,
  ImageDisplay: () => Placeholder,
  ZoomView: () => Placeholder,
  ImageGallery: () => Placeholder,
  ImageCanvas: () => Placeholder,
  PDF_Reader: () => Placeholder,
  SplashScreen: () => Placeholder,
};
