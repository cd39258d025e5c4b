import type { FilePart } from '@/platform/http';
import { fileName } from '@/platform/fileNames';
import { pendingPhoto, pickPhoto, shrinkPhoto, type PhotoSource } from '@/platform/pickPhoto';
import { getLanguage } from '../getLanguage';
import { dialogsHere } from '../dialogs';
import { Global } from '../Global';
import { picturePart } from '../server/request';
import { whyNotKept } from '../storage/storageFull';
import { checkPermissionsForCamera, checkPermissionsForGallery } from './askPermissions';

const sources: PhotoSource[] = ['camera', 'library'];

/**
 * The one road on which photos come into the app: the user is asked where from, unless the caller knows;
 * the permission is asked for, and the photo is shrunk for the upload. It can go into a form as it is.
 * Nothing comes back when the user calls it off, or when it failed, which is said.
 */
export async function takePhoto(from?: PhotoSource, question = getLanguage('SELECT_PHOTO')): Promise<FilePart | undefined> {
  const source = from ?? sources[await dialogsHere().chooseFrom(question, ['Take Photo', 'Choose From Library', 'Cancel'], 2)];
  if (!source) return undefined;
  if (!(await (source === 'camera' ? checkPermissionsForCamera() : checkPermissionsForGallery()))) return undefined;
  return prepared(() => pickPhoto(source));
}

/** The photo that was being taken when the app was closed, if there is one. */
export const recoverPhoto = (): Promise<FilePart | undefined> => prepared(pendingPhoto);

async function prepared(pick: typeof pendingPhoto): Promise<FilePart | undefined> {
  try {
    const photo = await pick();
    if (!photo) return undefined;
    const uri = await shrinkPhoto(photo, Global.UPLOADIMAGE_SIZE);
    return picturePart(uri, `${fileName(uri).replace(/\.\w+$/, '')}.jpg`);
  } catch (error) {
    console.warn('The photo could not be read', error);
    dialogsHere().alertDialog('Alert', whyNotKept(error, 'The photo could not be added. Please try again.'));
    return undefined;
  }
}
