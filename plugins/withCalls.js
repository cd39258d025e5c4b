// react-native-callkeep has no config plugin for this SDK.
const { AndroidConfig, withAndroidManifest, withInfoPlist } = require('expo/config-plugins');

const permissions = [
  'BIND_TELECOM_CONNECTION_SERVICE',
  'FOREGROUND_SERVICE',
  'FOREGROUND_SERVICE_PHONE_CALL',
  'READ_PHONE_STATE',
  'READ_PHONE_NUMBERS',
  'CALL_PHONE',
  'MANAGE_OWN_CALLS',
];

module.exports = (config) => {
  config = withInfoPlist(config, (c) => {
    c.modResults.UIBackgroundModes = [
      ...new Set([...(c.modResults.UIBackgroundModes ?? []), 'voip', 'remote-notification', 'audio']),
    ];
    return c;
  });
  config = AndroidConfig.Permissions.withPermissions(
    config,
    permissions.map((p) => `android.permission.${p}`),
  );
  return withAndroidManifest(config, (c) => {
    const app = AndroidConfig.Manifest.getMainApplicationOrThrow(c.modResults);
    app.service = (app.service ?? []).filter((s) => s.$['android:name'] !== 'io.wazo.callkeep.VoiceConnectionService');
    app.service.push({
      $: {
        'android:name': 'io.wazo.callkeep.VoiceConnectionService',
        'android:label': c.name,
        'android:permission': 'android.permission.BIND_TELECOM_CONNECTION_SERVICE',
        'android:foregroundServiceType': 'phoneCall',
        'android:exported': 'true',
      },
      'intent-filter': [{ action: [{ $: { 'android:name': 'android.telecom.ConnectionService' } }] }],
    });
    return c;
  });
};
