/** What the user enters and keeps in the app stays on the phone, and in the app while it is open. */
const { mkdirSync, writeFileSync } = require('node:fs');
const { AndroidConfig, withAndroidManifest, withDangerousMod } = require('expo/config-plugins');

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

module.exports = (config) => {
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
