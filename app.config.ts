import type { ExpoConfig } from 'expo/config';

/**
 * One code base, two brands: APP_BRAND chooses which app is built. The app's display name is the
 * brand, and the running app reads it. APP_SETTINGS may hold a JSON record that overrides the
 * defaults of src/core/settings.ts.
 */
const brand = process.env.APP_BRAND === 'lumo' ? 'lumo' : 'tenvara';
const identifier = `com.${brand}.owner`;

const config: ExpoConfig = {
  name: brand,
  slug: 'owner-app',
  scheme: 'myapp',
  version: '1.0.0',
  orientation: 'portrait',
  icon: `./assets/${brand}/icon.png`,
  userInterfaceStyle: 'light',
  ios: {
    bundleIdentifier: identifier,
    googleServicesFile: process.env.GOOGLE_SERVICES_IOS ?? './config/GoogleService-Info.plist',
    supportsTablet: true,
  },
  android: {
    package: identifier,
    googleServicesFile: process.env.GOOGLE_SERVICES_ANDROID ?? './config/google-services.json',
    adaptiveIcon: { backgroundColor: '#FFFFFF', foregroundImage: `./assets/${brand}/icon-foreground.png` },
  },
  web: { favicon: './assets/tenvara/icon.png', bundler: 'metro', output: 'single' },
  extra: { settings: JSON.parse(process.env.APP_SETTINGS ?? '{}') as object },
  plugins: [
    ['expo-build-properties', { ios: { useFrameworks: 'static' } }],
    '@react-native-firebase/app',
    '@react-native-firebase/messaging',
    'expo-sqlite',
    ['expo-camera', { cameraPermission: 'Take photos of defects and scan codes.', recordAudioAndroid: false }],
    ['expo-image-picker', { photosPermission: 'Add photos to your defects.' }],
    'expo-media-library',
    'expo-calendar',
    ['expo-local-authentication', { faceIDPermission: 'Unlock the app.' }],
    'expo-secure-store',
    'expo-quick-actions',
    'expo-audio',
    'expo-sharing',
    'expo-font',
    'react-native-blob-util',
    './plugins/withCalls.js',
  ],
};

export default config;
