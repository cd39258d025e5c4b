import { MaintenanceScreen } from '../MaintenanceScreen';
import { SplashScreen } from '../SplashScreen';
import { ImageCanvas } from '../viewers/ImageCanvas';
import { ImageDisplay } from '../viewers/ImageDisplay';
import { ImageGallery } from '../viewers/ImageGallery';
import { PDF_Reader } from '../viewers/PDF_Reader';
import { ZoomView } from '../viewers/ZoomView';

export const routes = {
  MaintenanceScreen: () => MaintenanceScreen,
  ImageDisplay: () => ImageDisplay,
  ZoomView: () => ZoomView,
  ImageGallery: () => ImageGallery,
  ImageCanvas: () => ImageCanvas,
  PDF_Reader: () => PDF_Reader,
  SplashScreen: () => SplashScreen,
};
