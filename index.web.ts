import { loadSettings } from './src/platform/buildSettings.web';

// The settings beside the page have to be there before the app's own code runs.
void loadSettings().then(() => {
  require('./src/core/entry');
  require('./src/core/testPhone');
});
