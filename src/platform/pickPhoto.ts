import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import * as ImagePicker from 'expo-image-picker';
import { removePicked } from './photoFiles';

/** The camera and the photo library. In a browser both open its own file dialog. */

export type PhotoSource = 'camera' | 'library';

interface Photo {
  uri: string;
  width: number;
  height: number;
}

/** Lets the user take or choose one photo; nothing when it is called off. */
export async function pickPhoto(source: PhotoSource): Promise<Photo | undefined> {
  const pick = source === 'camera' ? ImagePicker.launchCameraAsync : ImagePicker.launchImageLibraryAsync;
  return (await pick({ mediaTypes: ['images'], quality: 1 })).assets?.[0];
}

/** The photo that was being taken when Android closed the app to make room for the camera. */
export async function pendingPhoto(): Promise<Photo | undefined> {
  const result = await ImagePicker.getPendingResultAsync();
  const photo = result && 'assets' in result ? result.assets?.[0] : undefined;
  if (photo) removePicked(photo.uri, 'others');
  return photo;
}

/**
 * Makes a JPEG of a photo whose sides are no longer than the limit. It is turned upright and holds nothing but the picture.
 * The large one goes, also when that fails.
 */
export async function shrinkPhoto({ uri, width, height }: Photo, limit: number): Promise<string> {
  try {
    const picture = ImageManipulator.manipulate(uri);
    if (Math.max(width, height) > limit) picture.resize(width > height ? { width: limit } : { height: limit });
    const small = await picture.renderAsync();
    const saved = await small.saveAsync({ format: SaveFormat.JPEG, compress: 1 });
    // A photo of the camera takes 50 MB of memory: it goes at once.
    small.release();
    picture.release();
    return saved.uri;
  } finally {
    removePicked(uri);
  }
}
