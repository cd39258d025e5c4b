import { toUri } from './fileNames';

/**
 * Writes texts into the corners of a photo and tells where the new photo lies. Without the length of its longer side Android
 * enlarges the photo to 2048 pixels.
 */
export async function stampPhoto(
  uri: string,
  longerSide: number,
  texts: { bottomRight: string; topLeft: string },
): Promise<string> {
  const { default: Marker, ImageFormat, Position } = await import('react-native-image-marker');
  const style = {
    color: '#FFFFFF',
    fontName: 'Arial-BoldItalicMT',
    fontSize: 30,
    maxWidth: '92%',
    shadowStyle: { dx: 8, dy: 8, radius: 5, color: '#000000' },
  };
  const stamped = await Marker.markText({
    backgroundImage: { src: uri, scale: 1 },
    watermarkTexts: [
      { text: texts.bottomRight, position: { position: Position.bottomRight }, style },
      { text: texts.topLeft, position: { position: Position.topLeft }, style },
    ],
    maxSize: longerSide,
    quality: 100,
    saveFormat: ImageFormat.jpg,
  });
  return toUri(stamped.uri);
}
