import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

/**
 * Reads what was generated for the phones, in the folder where it is called: what nobody notices before the app runs
 * on one. What is wanted of a file stands there in this order.
 */

const brand = String(process.env.APP_BRAND);
const wanted: Record<string, RegExp[]> = {
  [`ios/${brand}/AppDelegate.swift`]: [
    // Before React Native.
    /allowRTL\(false\)/,
    /isExcludedFromBackup = true/,
    /voipRegistration\(\)/,
    /= ExpoReactNativeFactory\(/,
    // A push finds the app without a scene.
    /didReceiveRemoteNotification[^}]+runUnseen\(\)/,
    // Its files are closed until a restarted phone is unlocked.
    /func runUnseen\(\)[^}]+forReadingAtPath/,
    /DidBecomeAvailable[^}]+runUnseen\(\)/,
    /reportNewIncomingCall\([^}]+runUnseen\(\)/,
  ],
  [`ios/${brand}/Info.plist`]: [/<key>UIApplicationSceneManifest<\/key>[^]+EXExpoAppSceneDelegate/],
  'ios/Provider.swift': [/handler: UnseenApp\.self/],
  'android/app/src/main/AndroidManifest.xml': [
    /android\.hardware\.telephony" android:required="false"/,
    /<application [^>]*android:supportsRtl="false"/,
  ],
};

const faults: string[] = [];
for (const [file, patterns] of Object.entries(wanted)) {
  let rest = readFileSync(file, 'utf8');
  for (const pattern of patterns) {
    const found = pattern.exec(rest);
    if (found) rest = rest.slice(found.index + found[0].length);
    else faults.push(`${file} lacks ${pattern}`);
  }
}

// The app begins in its scene alone.
if (readFileSync(`ios/${brand}/AppDelegate.swift`, 'utf8').includes('startReactNative')) faults.push('The app begins twice');

// Whoever is asked for a permission reads what it is for, not the words of a package.
if (readFileSync(`ios/${brand}/Info.plist`, 'utf8').includes('Allow $(PRODUCT_NAME)')) faults.push('A permission says nothing');

// Where a package lets a permission end with some Android, it ends for the whole app.
const permissions = readFileSync('node_modules/react-native-callkeep/android/src/main/AndroidManifest.xml', 'utf8');
if (permissions.includes('maxSdkVersion')) faults.push('Newer Androids refuse a permission that calls need');

// React Native generates and compiles this code for the calls' package, in a pod of its own.
const generated = /#import <(.*\b(?:ComponentDescriptors|EventEmitters|Props|RCTComponentViewHelpers|\w+Spec)\.h)>/g;
const calls = 'node_modules/opentok-react-native/ios';
for (const file of readdirSync(calls).filter((name) => name.endsWith('.mm')))
  for (const [, header = ''] of readFileSync(join(calls, file), 'utf8').matchAll(generated))
    if (!existsSync(join('ios/build/generated/ios/ReactCodegen', header))) faults.push(`${file} finds no ${header}`);

// Android shows a white blob where it finds no such icon.
const icon = /notificationIcon: '(\w+)'/.exec(readFileSync(join(__dirname, '../src/platform/callScreen.ts'), 'utf8'))?.[1];
if (!existsSync(`android/app/src/main/res/drawable-mdpi/${icon}.png`)) faults.push(`There is no icon ${icon} for calls`);

if (faults.length) {
  console.error(faults.join('\n'));
  process.exitCode = 1;
}
