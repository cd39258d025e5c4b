import { requireNativeModule } from 'expo';
import { File, Paths } from 'expo-file-system';

/** What a session leaves on the phone beside the app's own store. */
export async function forgetLeftovers(): Promise<void> {
  // Documents and pictures of passes that were shared, and copies of what was looked at. What the user has downloaded is theirs.
  for (const folder of [Paths.document, Paths.cache])
    for (const file of folder.list()) if (file instanceof File && /\.(pdf|png)$/i.test(file.name)) file.delete();
  // Whom the pages inside the app know: their cookies, and whatever else they keep.
  await requireNativeModule<{ forget(): Promise<void> }>('WebData').forget();
}
