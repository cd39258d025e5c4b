import { fileName, photoAddressesIn } from '@/platform/fileNames';
import type { FilePart } from '@/platform/http';
import { findPhoto, keepPhoto, removePhoto } from '@/platform/photoFiles';
import { readRecord, removeData, storeData_Encrypt, storeRecord } from './storage/store';

/**
 * What is entered in a form outlives an app that the phone closes: Android does so while the camera, the bank's app or the
 * mail is open, an iPhone when the camera is allowed in its settings. Screens keep and find it by `keptAs`, see `Screen`.
 */
export interface KeptForm<Entered = object> {
  entered?: Entered;
  /** What went out of it without an answer. */
  sent?: unknown;
  /** When it was kept last. */
  at?: number;
}

const formsKey = 'FORMS';
const readForms = () => readRecord<Record<string, KeptForm>>(formsKey) ?? {};

/** The names of kept forms that begin so. */
export const keptNames = (start: string): string[] => Object.keys(readForms()).filter((name) => name.startsWith(start));

/** A photo that the form no longer holds goes at once. On a full phone it stays with what was kept before. */
export function keepForm(name: string, changes: KeptForm): void {
  const { [name]: before = {}, ...others } = readForms();
  const form = { ...before, ...changes, at: Date.now() };
  if (storeData_Encrypt(formsKey, JSON.stringify({ ...others, [name]: form }))) void removePhotos(before, form);
}

/** The form as it was left, with its photos where they lie now: an update moves their folder, and browsers their addresses. */
export async function readForm<Entered extends object>(name: string): Promise<KeptForm<Entered> | undefined> {
  const form = readForms()[name];
  if (!form) return undefined;
  let text = JSON.stringify(form);
  for (const photo of photoAddressesIn(text)) text = text.replaceAll(photo, (await findPhoto(photo)) ?? photo);
  return JSON.parse(text) as KeptForm<Entered>;
}

/** Its photos go with it. */
export function forgetForm(name: string): void {
  const { [name]: form, ...others } = readForms();
  if (!form) return;
  // A full phone has room for that, too: what was sent never comes back.
  if (Object.keys(others).length) storeRecord(formsKey, others);
  else removeData(formsKey);
  void removePhotos(form);
}

/** Owners go on with a sign-off at their next visit. Whoever comes back later begins anew. */
const longest = 30 * 24 * 60 * 60 * 1000;

/** For the start of the app: nobody's papers stay on the phone. */
export function forgetOldForms(): void {
  for (const [name, { at = 0 }] of Object.entries(readForms())) if (Date.now() - at > longest) forgetForm(name);
}

/** For the end of the session. */
export const forgetForms = (): Promise<void> => removePhotos(readForms());

/** Puts a photo where no clean-up finds it. On a full phone it is at least there for now. */
export const keepInForm = async (photo: FilePart): Promise<FilePart> => ({
  ...photo,
  uri: await keepPhoto(photo.uri).catch(() => photo.uri),
});

/** The photos that kept forms hold. */
export const photosOfForms = (): string[] => photoAddressesIn(JSON.stringify(readForms()));

async function removePhotos(forms: object, except: object = {}): Promise<void> {
  const stay = photoAddressesIn(JSON.stringify(except)).map(fileName);
  for (const photo of photoAddressesIn(JSON.stringify(forms))) if (!stay.includes(fileName(photo))) await removePhoto(photo);
}
