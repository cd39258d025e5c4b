import type { ExpoConfig } from 'expo/config';

/**
 * One code base, two brands: APP_BRAND chooses which app is built. The app's display name is the
 * brand, and the running app reads it. APP_SETTINGS may hold a JSON record that overrides the
 * defaults of src/core/settings.ts.
 */
const brand = process.env.APP_BRAND === 'lumo' ? 'lumo' : 'tenvara';
const identifier = `com.${brand}.owner`;
const colour = { tenvara: '#0B6F97', lumo: '#00726F' }[brand];
const art = `./assets/${brand}`;

const config: ExpoConfig = {
  name: brand,
  slug: 'owner-app',
  scheme: 'myapp',
  version: '1.0.0',
  orientation: 'portrait',
  icon: `${art}/icon.png`,
  userInterfaceStyle: 'light',
  ios: {
    bundleIdentifier: identifier,
    googleServicesFile: process.env.GOOGLE_SERVICES_IOS ?? `./config/${brand}/GoogleService-Info.plist`,
    supportsTablet: true,
  },
  android: {
    package: identifier,
    allowBackup: false,
    // An app that asks for this is refused the photos when the user allows some of them; others get those.
    blockedPermissions: ['android.permission.READ_MEDIA_VISUAL_USER_SELECTED'],
    googleServicesFile: process.env.GOOGLE_SERVICES_ANDROID ?? `./config/${brand}/google-services.json`,
    adaptiveIcon: {
      foregroundImage: `${art}/icon-foreground.png`,
      monochromeImage: `${art}/icon-foreground.png`,
      backgroundImage: `${art}/icon-background.png`,
      backgroundColor: colour,
    },
  },
  web: { favicon: './assets/tenvara/icon.png', bundler: 'metro', output: 'single' },
  extra: { settings: JSON.parse(process.env.APP_SETTINGS ?? '{}') as object },
  plugins: [
    // Firebase comes as Swift packages, which can't be linked into static frameworks.
    // iOS starts no app that is built with Xcode 27 and draws outside of scenes.
    ['expo-build-properties', { ios: { useFrameworks: 'dynamic', enableSceneSupport: true } }],
    // Before Firebase's messaging, which then lets its notification colour stand.
    ['expo-notifications', { icon: `${art}/notification.png`, color: colour }],
    '@react-native-firebase/app',
    '@react-native-firebase/messaging',
    ['expo-splash-screen', { image: `${art}/splash.png`, imageWidth: 96, backgroundColor: colour }],
    'expo-sqlite',
    [
      'expo-camera',
      {
        cameraPermission: 'To take photos for issues, forms, payments and your profile, and to scan codes.',
        recordAudioAndroid: false,
      },
    ],
    ['expo-image-picker', { photosPermission: 'To add photos to issues, forms, payments and your profile.' }],
    ['expo-media-library', { savePhotosPermission: 'To keep copies of photos taken offline.', granularPermissions: ['photo'] }],
    ['expo-calendar', { calendarPermission: 'Add your appointments to the calendar.', remindersPermission: false }],
    ['expo-local-authentication', { faceIDPermission: 'Unlock the app.' }],
    'expo-quick-actions',
    ['expo-audio', { microphonePermission: 'So that others hear you in intercom calls.', enableBackgroundPlayback: false }],
    'expo-system-ui',
    'react-native-blob-util',
    './plugins/withCalls.js',
    './plugins/withLastIntent.js',
    './plugins/withOwnData.js',
    './plugins/withoutMirroring.js',
  ],
};

export default config;
