import { File, Paths } from 'expo-file-system';
import { PermissionsAndroid, Platform } from 'react-native';
import BlobUtil from 'react-native-blob-util';
import { encodeAddress, safeFileName } from './fileNames';
import { downloadFile } from './http';

/** Documents that come onto the phone. */

/** Android 13 and later let every app write into the public Downloads folder; before that the user is asked. */
export async function mayDownload(question: { title: string; message: string }): Promise<boolean> {
  if (Platform.OS !== 'android' || Number(Platform.Version) >= 33) return true;
  const answer = await PermissionsAndroid.request(PermissionsAndroid.PERMISSIONS.WRITE_EXTERNAL_STORAGE, {
    ...question,
    buttonPositive: 'OK',
  });
  return answer === 'granted';
}

/** Android's download manager fetches a PDF into the public Downloads folder and shows a notification meanwhile. */
export async function downloadPdf(address: string, name: string): Promise<void> {
  const title = `${safeFileName(name)}.pdf`;
  await BlobUtil.config({
    addAndroidDownloads: {
      useDownloadManager: true,
      notification: true,
      mediaScannable: true,
      title,
      description: 'File',
      mime: 'application/pdf',
      path: `${BlobUtil.fs.dirs.LegacyDownloadDir}/${title}`,
    },
  }).fetch('GET', encodeAddress(address));
}

/** Fetches a PDF into the app's documents and tells where it lies there. */
export const fetchPdf = (address: string, name: string): Promise<string> =>
  downloadFile(address, new File(Paths.document, `${safeFileName(name)}.pdf`));
