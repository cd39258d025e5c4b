/**
 * What the system's call screen and the VoIP pushes need in the native projects. The packages that
 * serve them have no configuration plugin for this version of Expo.
 */
const { readFileSync, writeFileSync } = require('node:fs');
const { AndroidConfig, withAndroidManifest, withAppDelegate, withDangerousMod, withInfoPlist } = require('expo/config-plugins');
const withStartOfApp = require('./startOfApp');

const permissions = [
  'BIND_TELECOM_CONNECTION_SERVICE',
  'FOREGROUND_SERVICE',
  'FOREGROUND_SERVICE_PHONE_CALL',
  'FOREGROUND_SERVICE_MICROPHONE',
  'READ_PHONE_STATE',
  'READ_PHONE_NUMBERS',
  'CALL_PHONE',
  'MANAGE_OWN_CALLS',
  'BLUETOOTH_CONNECT',
];

const callService = {
  $: {
    'android:name': 'io.wazo.callkeep.VoiceConnectionService',
    'android:permission': 'android.permission.BIND_TELECOM_CONNECTION_SERVICE',
    'android:foregroundServiceType': 'phoneCall',
    'android:exported': 'true',
  },
  'intent-filter': [{ action: [{ $: { 'android:name': 'android.telecom.ConnectionService' } }] }],
};

// Keeps the app running until a panic alert has arrived or a call is over, also when the phone is locked meanwhile.
const keepRunningService = {
  $: {
    'android:name': 'com.asterinet.react.bgactions.RNBackgroundActionsTask',
    'android:foregroundServiceType': 'phoneCall|microphone',
  },
};

// Push messages come through Firebase's own package; expo-notifications only shows the app's local ones.
const unusedPushService = {
  $: { 'android:name': 'expo.modules.notifications.service.ExpoFirebaseMessagingService', 'tools:node': 'remove' },
};

// The permission to call implies a telephone, and the store would offer the app to no tablet.
const telephone = { $: { 'android:name': 'android.hardware.telephony', 'android:required': 'false' } };

function withCallService(config) {
  config = AndroidConfig.Permissions.withPermissions(
    config,
    permissions.map((name) => `android.permission.${name}`),
  );
  return withAndroidManifest(config, (step) => {
    const { manifest } = AndroidConfig.Manifest.ensureToolsAvailable(step.modResults);
    const features = manifest['uses-feature'] ?? [];
    manifest['uses-feature'] = [...features.filter(({ $ }) => $['android:name'] !== telephone.$['android:name']), telephone];
    const app = AndroidConfig.Manifest.getMainApplicationOrThrow({ manifest });
    const ours = [{ ...callService, $: { ...callService.$, 'android:label': step.name } }, keepRunningService, unusedPushService];
    const names = ours.map(({ $ }) => $['android:name']);
    app.service = [...(app.service ?? []).filter(({ $ }) => !names.includes($['android:name'])), ...ours];
    return step;
  });
}

const headers = `#import <PushKit/PushKit.h>
#import "RNCallKeep.h"
#import "RNVoipPushNotificationManager.h"
`;

// Both have to exist before the app's script runs: a push may start the app, and its call may be answered at once.
const registration = `    _ = RNCallKeep()
    RNVoipPushNotificationManager.voipRegistration()
`;

// Other messages may find the app closed too.
const startOfLinks = '  // Linking API\n';
const messages = `  public override func application(
    _ application: UIApplication,
    didReceiveRemoteNotification userInfo: [AnyHashable: Any],
    fetchCompletionHandler completionHandler: @escaping (UIBackgroundFetchResult) -> Void
  ) {
    runUnseen()
    super.application(application, didReceiveRemoteNotification: userInfo, fetchCompletionHandler: completionHandler)
  }

`;

// iOS ends an app that doesn't report a call at once for every VoIP push, so this can't wait for the script.
const delegate = `
extension AppDelegate {
  /// A scene starts the app's script, but a push may start the app without one. See modules/calls/ios/UnseenApp.swift.
  func runUnseen() {
    // Until a restarted phone is unlocked, iOS keeps the app's files closed: the script would take its user for signed out.
    let store = URL.documentsDirectory.appending(path: "mmkv/app")
    guard window == nil, UnseenApp.view == nil, FileHandle(forReadingAtPath: store.path) != nil else { return }
    UnseenApp.view = reactNativeFactory?.rootViewFactory.view(withModuleName: reactNativeFactoryModuleName)
  }

  /// It is unlocked. Whoever has answered a call before is in it now.
  @objc func applicationProtectedDataDidBecomeAvailable(_ application: UIApplication) {
    runUnseen()
  }
}

// VoIP pushes go to the system's call screen at once, and to the app's script as soon as it runs.
extension AppDelegate: PKPushRegistryDelegate {
  public func pushRegistry(_ registry: PKPushRegistry, didUpdate pushCredentials: PKPushCredentials, for type: PKPushType) {
    RNVoipPushNotificationManager.didUpdate(pushCredentials, forType: type.rawValue)
  }

  public func pushRegistry(
    _ registry: PKPushRegistry,
    didReceiveIncomingPushWith payload: PKPushPayload,
    for type: PKPushType,
    completion: @escaping () -> Void
  ) {
    let details = payload.dictionaryPayload
    let caller = details["callerName"] as? String ?? "Intercom"
    let sent = details["uuid"] as? String ?? ""
    // iOS knows calls by UUIDs alone. Any other id gets one that is made from it, as in src/platform/callScreen.ts.
    let made = NSUUID(uuidBytes: Array(Insecure.MD5.hash(data: Data(sent.utf8)))).uuidString
    let call = UUID(uuidString: sent) == nil ? made : sent

    RNVoipPushNotificationManager.didReceiveIncomingPush(with: payload, forType: type.rawValue)
    RNCallKeep.reportNewIncomingCall(
      call,
      handle: caller,
      handleType: "generic",
      hasVideo: false,
      localizedCallerName: caller,
      supportsHolding: false,
      supportsDTMF: false,
      supportsGrouping: false,
      supportsUngrouping: false,
      fromPushKit: true,
      payload: details,
      withCompletionHandler: completion
    )
    runUnseen()
  }
}
`;

function withVoipPushes(config) {
  config = withInfoPlist(config, (step) => {
    const modes = step.modResults.UIBackgroundModes ?? [];
    step.modResults.UIBackgroundModes = [...new Set([...modes, 'voip', 'remote-notification', 'audio'])];
    return step;
  });
  config = withStartOfApp(config, registration);
  config = withAppDelegate(config, (step) => {
    const { contents } = step.modResults;
    if (contents.includes('PKPushRegistryDelegate')) return step;
    if (!contents.includes(startOfLinks))
      throw new Error("The app delegate's template changed: plugins/withCalls.js has to follow it.");
    const whole = contents.replace(startOfLinks, messages + startOfLinks) + delegate;
    step.modResults.contents = `import CryptoKit\ninternal import OwnerCalls\n${whole}`;
    return step;
  });
  return withDangerousMod(config, [
    'ios',
    (step) => {
      const { platformProjectRoot, projectName } = step.modRequest;
      const file = `${platformProjectRoot}/${projectName}/${projectName}-Bridging-Header.h`;
      const contents = readFileSync(file, 'utf8');
      if (!contents.includes(headers)) writeFileSync(file, contents + headers);
      return step;
    },
  ]);
}

module.exports = (config) => withVoipPushes(withCallService(config));
