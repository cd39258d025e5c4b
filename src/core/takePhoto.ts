import type { FilePart } from '@/platform/http';
import { fileName } from '@/platform/fileNames';
import { pickPhoto, shrinkPhoto, type PhotoSource } from '@/platform/photos';
import { getLanguage } from '@/strings/getLanguage';
import { chooseFrom } from './alerts';
import { Global } from './Global';
import { checkPermissionsForCamera, checkPermissionsForGallery } from './permissions';

const sources: PhotoSource[] = ['camera', 'library'];

/**
 * The one road on which photos come into the app: the user is asked where from, unless the caller knows;
 * the permission is asked for, and the photo is shrunk for the upload. It can go into a form as it is.
 * Nothing comes back when the user calls it off or the photo can't be read.
 */
export async function takePhoto(from?: PhotoSource): Promise<FilePart | undefined> {
  const source =
    from ?? sources[await chooseFrom(getLanguage('SELECT_PHOTO'), ['Take Photo', 'Choose From Library', 'Cancel'], 2)];
  if (!source) return undefined;
  if (!(await (source === 'camera' ? checkPermissionsForCamera() : checkPermissionsForGallery()))) return undefined;
  try {
    const photo = await pickPhoto(source);
    if (!photo) return undefined;
    const uri = await shrinkPhoto(photo, Global.UPLOADIMAGE_SIZE);
    return { uri, type: 'image/jpeg', name: `${fileName(uri).replace(/\.\w+$/, '')}.jpg` };
  } catch (error) {
    console.warn('The photo could not be taken', error);
    return undefined;
  }
}
