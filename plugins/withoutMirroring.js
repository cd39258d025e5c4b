/** Both languages of the app run from left to right. Plans and the marks on them are never mirrored, whatever language the phone speaks. */
const { AndroidConfig, withAndroidManifest } = require('expo/config-plugins');
const withStartOfApp = require('./startOfApp');

module.exports = (config) => {
  config = withAndroidManifest(config, (step) => {
    AndroidConfig.Manifest.getMainApplicationOrThrow(step.modResults).$['android:supportsRtl'] = 'false';
    return step;
  });
  return withStartOfApp(config, '    RCTI18nUtil.sharedInstance().allowRTL(false)\n');
};
