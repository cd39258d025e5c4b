import { webcrypto } from 'node:crypto';
import { copyFileSync, mkdirSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath, pathToFileURL } from 'node:url';
import { pageSettings } from '../server/frame';
import {
  databaseClasses,
  downloading,
  fetching,
  FileSystemDirectory,
  FileSystemFile,
  playing,
  reading,
  SharedObject,
} from './objects';
import type { Phone } from './phone';
import type { Run } from './run';
import { size, type View } from './screen';

/**
 * What the phone's native modules answer: of each its constants, its classes, and what its methods return.
 * A method that isn't named here can be called and returns nothing.
 */

const media = (path: string) => pathToFileURL(join(__dirname, '../server/media', path)).href;

/** Every photo on the phone is this one, and every document that one. Not each app tells a document's size. */
const photo = { uri: media('plans/type-a.png'), width: 1520, height: 2016 };
const document = { uri: media('documents/sample.pdf'), name: 'sample.pdf', mimeType: 'application/pdf', size: null };

export function answersFor(phone: Phone, run: Run) {
  const { system, server, folder, databases, SQL } = phone;
  const { after } = run;
  const uri = (name: string) => pathToFileURL(join(folder, name)).href;
  const window = { ...size, scale: 3, fontScale: 1 };
  const granted = { granted: true, status: 'granted', canAskAgain: true };
  const animated = {
    startAnimatingNode: (_id: number, _node: number, { frames = [], toValue = 1, iterations }: Animation, end: Done) =>
      iterations === -1 || after(() => end({ finished: true, value: toValue }), frames.length * 16),
  };
  const newPhoto = (name: string) => {
    mkdirSync(dirname(join(folder, name)), { recursive: true });
    copyFileSync(fileURLToPath(photo.uri), join(folder, name));
    return { ...photo, uri: uri(name) };
  };
  /** The app gets a copy, which nobody else deletes. */
  const picked = () => ({ assets: [newPhoto('cache/ImagePicker/picked.png')] });
  const picture = Object.assign(new SharedObject(), {
    resize: () => undefined,
    renderAsync: async () => picture,
    saveAsync: () =>
      new Promise((resolve) => after(() => resolve(newPhoto(`cache/ImageManipulator/${++phone.shrunk}.jpg`)), phone.shrinkTime)),
  });

  const openURL = async (address: string) => {
    if (/^(missing|intent):/.test(address)) throw new Error('No app on the phone opens this');
  };

  return {
    PlatformConstants: { getConstants: { Version: 34, osVersion: '18.0', interfaceIdiom: 'phone' } },
    DeviceInfo: { getConstants: { Dimensions: { window, screen: window } } },
    SettingsManager: { getConstants: { settings: {} } },
    AppState: {
      getConstants: { initialAppState: phone.state },
      getCurrentAppState: (tell: Done) => tell({ app_state: phone.state }),
    },
    HeadlessJsTaskSupport: { notifyTaskFinished: run.endTask },
    NativeMicrotasksCxx: { queueMicrotask },
    NativeIdleCallbacksCxx: { requestIdleCallback: (act: Done) => after(() => act({ timeRemaining: () => 10 })) },
    NativePerformanceCxx: { now: () => performance.now() },
    NativeDOMCxx: {
      isConnected: (view: View) => !!run.screen.present(view),
      // 16: the second one lies in the first.
      compareDocumentPosition: (view: View, other: View) =>
        run.screen.present(other, run.screen.present(view)?.children ?? []) ? 16 : 1,
      measure: (_: unknown, tell: (...place: number[]) => void) => tell(0, 0, size.width, size.height, 0, 0),
    },
    NativeAnimatedModule: animated,
    NativeAnimatedTurboModule: animated,
    NativeModulesProxy: { exportedMethods: {} },
    PermissionsAndroid: {
      requestPermission: (name: string) => (name.endsWith('RECORD_AUDIO') && !phone.mayRecord ? 'denied' : 'granted'),
      requestMultiplePermissions: (names: string[]) => Object.fromEntries(names.map((name) => [name, 'granted'])),
    },
    ImageLoader: { getSize: system === 'android' ? photo : [photo.width, photo.height] },
    RNViewShot: {
      captureRef: async () => {
        if (phone.isFull) throw new Error('No space left on device');
        return newPhoto('capture.png').uri;
      },
    },
    // Android gives a bare path.
    ImageMarker: {
      markWithText: () => {
        const { uri: marked } = newPhoto('marked.jpg');
        return system === 'android' ? fileURLToPath(marked) : marked;
      },
    },
    RNShare: { open: { success: true } },
    ReactNativeBlobUtil: reading(phone, run),
    ...phone.pushes.answers(),
    ...phone.callScreen.answers(),

    // Android hands the app a task, which lasts until the app says that it is done.
    RNBackgroundActions: {
      start: ({ taskName }: { taskName: string }) => {
        if (system === 'android') after(() => run.startTask(taskName, {}));
      },
    },

    ExponentConstants: { manifest: { extra: { settings: pageSettings(server) } }, statusBarHeight: 24 },
    ExpoApplication: {
      applicationName: server.brand,
      nativeApplicationVersion: '1.0.0',
      androidId: 'phone',
      getIosIdForVendorAsync: 'phone',
    },
    ExpoQuickActions: { getInitial: () => phone.shortcut ?? null },
    // Android asks the app's window, iOS knows what began the run. Expo's package keeps the last one.
    IntentAndroid: { getInitialURL: () => phone.link ?? null, openURL },
    LinkingManager: { getInitialURL: phone.link ?? null, openURL },
    ExpoLinking: { getLinkingURL: () => phone.link ?? null },
    ExpoDevice: { modelName: 'Phone', deviceType: 1 },
    ExpoNetwork: { getNetworkStateAsync: () => ({ isConnected: phone.isOnline }) },
    ExpoCrypto: { getRandomValues: (into: Uint8Array) => void webcrypto.getRandomValues(into) },
    ExpoLocalAuthentication: {
      hasHardwareAsync: () => phone.lock === 'finger',
      isEnrolledAsync: () => phone.lock === 'finger',
      getEnrolledLevelAsync: () => ({ none: 0, passcode: 1, finger: 3 })[phone.lock],
      // Nobody can be asked while another app is in front.
      authenticateAsync: ({ disableDeviceFallback }: { disableDeviceFallback?: boolean }) => ({
        success:
          phone.state === 'active' &&
          phone.isOwners &&
          (phone.lock === 'finger' || (phone.lock === 'passcode' && !disableDeviceFallback)),
      }),
    },
    ExpoAudio: { requestRecordingPermissionsAsync: () => ({ granted: phone.mayRecord }), AudioPlayer: playing(phone) },
    ExpoImageManipulator: { manipulate: () => picture },
    ExponentImagePicker: {
      requestCameraPermissionsAsync: granted,
      requestMediaLibraryPermissionsAsync: granted,
      launchCameraAsync: () => {
        if (!phone.isShortOfMemory) return picked();
        newPhoto('cache/ImagePicker/camera.png');
        phone.hasPendingPhoto = true;
        phone.close();
        return new Promise(() => undefined);
      },
      getPendingResultAsync: () => {
        const has = phone.hasPendingPhoto;
        phone.hasPendingPhoto = false;
        return has ? { canceled: false, ...picked() } : null;
      },
      launchImageLibraryAsync: picked,
    },
    ExpoDocumentPicker: { getDocumentAsync: { canceled: false, assets: [document] } },
    ExpoFetchModule: fetching(phone, run),
    FileSystem: {
      documentDirectory: uri('documents'),
      cacheDirectory: uri('cache'),
      downloadFileAsync: downloading(phone, run),
      FileSystemFile,
      FileSystemDirectory,
    },
    ExpoSQLite: { defaultDatabaseDirectory: folder, bundledExtensions: {}, ...databaseClasses(SQL, databases) },
  };
}

type Done = (result: object) => void;
interface Animation {
  frames?: number[];
  toValue?: number;
  iterations?: number;
}
