/** What the user enters and keeps in the app stays on the phone, and in the app while it is open. */
const { mkdirSync, writeFileSync } = require('node:fs');
const { AndroidConfig, withAndroidManifest, withDangerousMod } = require('expo/config-plugins');
const withStartOfApp = require('./startOfApp');

/** Changes after which Android draws an app anew, with the call or the half filled form lost, unless it takes them itself. React Native does. */
const changes = [
  'density',
  'fontScale',
  'fontWeightAdjustment',
  'grammaticalGender',
  'layoutDirection',
  'locale',
  'mcc',
  'mnc',
  'navigation',
  'colorMode',
  'touchscreen',
];

const domains = ['root', 'file', 'database', 'sharedpref', 'external'];
const nothing = [...domains, ...domains.slice(0, 4).map((name) => `device_${name}`)]
  .map((name) => `    <exclude domain="${name}" path="." />\n`)
  .join('');

/** Session, profile and identity numbers are in no backup (`allowBackup` sees to older phones), and go to no other phone. */
const rules = `<?xml version="1.0" encoding="utf-8"?>
<data-extraction-rules>
  <cloud-backup>
${nothing}  </cloud-backup>
  <device-transfer>
${nothing}  </device-transfer>
</data-extraction-rules>
`;

/** The same on iPhones, where each folder says so itself: the store, the database, the photos that wait and the pictures. */
const outOfBackups = `    for name in ["mmkv", "SQLite", "LUMO", "pictures"] {
      var folder = URL.documentsDirectory.appending(path: name, directoryHint: .isDirectory)
      var values = URLResourceValues()
      values.isExcludedFromBackup = true
      try? FileManager.default.createDirectory(at: folder, withIntermediateDirectories: true)
      try? folder.setResourceValues(values)
    }
`;

module.exports = (config) => {
  config = withStartOfApp(config, outOfBackups);
  config = withAndroidManifest(config, (step) => {
    const app = AndroidConfig.Manifest.getMainApplicationOrThrow(step.modResults);
    app.$['android:dataExtractionRules'] = '@xml/data_extraction_rules';
    const { $ } = AndroidConfig.Manifest.getMainActivityOrThrow(step.modResults);
    $['android:configChanges'] = [...new Set([...$['android:configChanges'].split('|'), ...changes])].join('|');
    return step;
  });
  return withDangerousMod(config, [
    'android',
    (step) => {
      const folder = `${step.modRequest.platformProjectRoot}/app/src/main/res/xml`;
      mkdirSync(folder, { recursive: true });
      writeFileSync(`${folder}/data_extraction_rules.xml`, rules);
      return step;
    },
  ]);
};
