import { Album, Asset, requestPermissionsAsync } from 'expo-media-library';

/** Puts a copy of a picture into an album of the phone's photo library, which is made when it isn't there. */
export async function saveToAlbum(uri: string, name: string): Promise<void> {
  if (!(await requestPermissionsAsync()).granted) return;
  const album = await Album.get(name);
  if (album) await Asset.create(uri, album);
  else await Album.create(name, [uri]);
}
