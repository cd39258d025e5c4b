import { ImageCanvas } from './ImageCanvas';
import { ImageDisplay } from './ImageDisplay';
import { ImageGallery } from './ImageGallery';
import { PDF_Reader } from './PDF_Reader';
import { ZoomView } from './ZoomView';

export const routes = {
  ImageDisplay: () => ImageDisplay,
  ZoomView: () => ZoomView,
  ImageGallery: () => ImageGallery,
  ImageCanvas: () => ImageCanvas,
  PDF_Reader: () => PDF_Reader,
};
