import { ImageManipulator, SaveFormat, type ImageRef } from 'expo-image-manipulator';
import * as ImagePicker from 'expo-image-picker';

/** The camera and the photo library. In a browser both open its own file dialog. */

export type PhotoSource = 'camera' | 'library';

/** Lets the user take or choose one photo; nothing when it is called off. */
export async function pickPhoto(source: PhotoSource): Promise<string | undefined> {
  const pick = source === 'camera' ? ImagePicker.launchCameraAsync : ImagePicker.launchImageLibraryAsync;
  const { assets } = await pick({ mediaTypes: ['images'], quality: 1 });
  return assets?.[0]?.uri;
}

/** Makes a JPEG of a photo whose sides are no longer than the limit. It is turned upright and holds nothing but the picture. */
export async function shrinkPhoto(uri: string, limit: number): Promise<string> {
  const photo = await rendered(uri);
  const { width, height } = photo;
  if (Math.max(width, height) <= limit) return save(photo);
  const small = await rendered(photo, width > height ? { width: limit } : { height: limit });
  photo.release();
  return save(small);
}

function rendered(source: string | ImageRef, size?: { width?: number; height?: number }): Promise<ImageRef> {
  const picture = ImageManipulator.manipulate(source);
  return (size ? picture.resize(size) : picture).renderAsync();
}

/** A photo of the camera takes 50 MB of memory: it goes as soon as it isn't needed. */
async function save(photo: ImageRef): Promise<string> {
  const { uri } = await photo.saveAsync({ format: SaveFormat.JPEG, compress: 1 });
  photo.release();
  return uri;
}
