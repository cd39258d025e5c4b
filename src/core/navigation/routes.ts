import { MaintenanceScreen } from '../MaintenanceScreen';
import { Placeholder } from '../Placeholder';
import { SplashScreen } from '../SplashScreen';
import { ImageCanvas } from '../viewers/ImageCanvas';
import { ImageDisplay } from '../viewers/ImageDisplay';
import { ImageGallery } from '../viewers/ImageGallery';
import { ZoomView } from '../viewers/ZoomView';

export const routes = {
  MaintenanceScreen: () => MaintenanceScreen,
  ImageDisplay: () => ImageDisplay,
  ZoomView: () => ZoomView,
  ImageGallery: () => ImageGallery,
  ImageCanvas: () => ImageCanvas,
  PDF_Reader: () => Placeholder,
  SplashScreen: () => SplashScreen,
};
