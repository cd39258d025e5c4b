import type { FilePart } from '@/platform/http';
import { fileName } from '@/platform/fileNames';
import { cameraNeedsStorage } from '@/platform/permissions';
import { pendingPhoto, pickPhoto, shrinkPhoto, type PhotoSource } from '@/platform/pickPhoto';
import { getLanguage } from '../getLanguage';
import { dialogsHere } from '../dialogs';
import { Global } from '../Global';
import { picturePart } from '../server/request';
import { readData, storeData } from '../storage/store';
import { whyNotKept } from '../storage/storageFull';
import { checkPermissionsForCamera, checkPermissionsForGallery } from './askPermissions';

const sources: PhotoSource[] = ['camera', 'library'];

/** Whose photo is being taken: the system may close the app while its camera is open. */
const takerKey = 'PHOTO_TAKER';

interface Taking {
  /** Without it the user is asked. */
  from?: PhotoSource;
  question?: string;
  /** The name of a form that outlives the app: a photo that came too late for it is found with `recoverPhoto`. */
  taker?: string;
}

/**
 * The one road on which photos come into the app: the permission is asked for, and the photo is shrunk for the upload. It
 * can go into a form as it is. Nothing comes back when the user calls it off, or when it failed, which is said.
 */
export async function takePhoto({
  from,
  question = getLanguage('SELECT_PHOTO'),
  taker = '',
}: Taking): Promise<FilePart | undefined> {
  const source = from ?? sources[await dialogsHere().chooseFrom(question, ['Take Photo', 'Choose From Library', 'Cancel'], 2)];
  if (!source) return undefined;
  if (source === 'camera' && !(await checkPermissionsForCamera())) return undefined;
  if ((source === 'library' || cameraNeedsStorage()) && !(await checkPermissionsForGallery())) return undefined;
  // One that came too late for another form still waits for that.
  const before = readData(takerKey);
  storeData(takerKey, taker);
  const photo = await prepared(() => pickPhoto(source));
  storeData(takerKey, before);
  return photo;
}

/** The photo that this taker was taking when the app was closed. One that somebody else was taking is none of its business. */
export const recoverPhoto = async (taker: string): Promise<FilePart | undefined> =>
  readData(takerKey) === taker ? prepared(pendingPhoto) : undefined;

async function prepared(pick: typeof pendingPhoto): Promise<FilePart | undefined> {
  try {
    const photo = await pick();
    if (!photo) return undefined;
    const uri = await shrinkPhoto(photo, Global.UPLOADIMAGE_SIZE);
    return picturePart(uri, `${fileName(uri).replace(/\.\w+$/, '')}.jpg`);
  } catch (error) {
    console.warn('The photo could not be read', error);
    dialogsHere().alertDialog('Alert', whyNotKept(error, 'The photo could not be added. Please try another one.'));
    return undefined;
  }
}
