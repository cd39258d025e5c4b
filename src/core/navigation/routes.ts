import { Placeholder } from '../Placeholder';

export const routes = {
  MaintenanceScreen: () => Placeholder,
  ImageDisplay: () => Placeholder,
  ZoomView: () => Placeholder,
  ImageGallery: () => Placeholder,
  ImageCanvas: () => Placeholder,
  PDF_Reader: () => Placeholder,
  SplashScreen: () => Placeholder,
};
