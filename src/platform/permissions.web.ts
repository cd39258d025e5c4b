import type { PermissionResult } from './permissions';

export type { PermissionResult };

/** What the user answers when asked. A test changes it, the browser itself asks when camera or files are used. */
export const answers: { camera: PermissionResult; photos: PermissionResult } = { camera: 'granted', photos: 'granted' };

export const askForCamera = async (): Promise<PermissionResult> => answers.camera;
export const askForPhotos = async (): Promise<PermissionResult> => answers.photos;
export const cameraNeedsStorage = (): boolean => false;
export const askForAll = async (): Promise<void> => undefined;
export const askForPhotography = askForAll;

/** There are no such settings: the user is taken to have allowed everything there. */
export async function openSystemSettings(): Promise<void> {
  answers.camera = answers.photos = 'granted';
}
