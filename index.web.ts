import { loadSettings } from './src/platform/buildSettings.web';
import { becomeOnlyTab } from './src/platform/onlyTab.web';

// What lies beside the screen, such as a layer that slides in, must never be scrolled into it.
document.getElementById('root')!.style.overflow = 'clip';

// The settings beside the page have to be there before the app's own code runs.
void Promise.all([loadSettings(), becomeOnlyTab()]).then(() => {
  const { settings } = require('./src/core/settings') as typeof import('./src/core/settings');
  document.title = settings.displayName === 'lumo' ? 'LUMO' : 'TenVara';
  require('./src/shell/sensorQuestion');
  // What loads further files of the page: the entry asks for one before it touches the framework.
  require('expo/src/async-require');
  require('./src/shell/entry');
  // Without a deadline, lists draw the rest of their rows when the browser is idle, which a busy one may never be.
  const { InteractionManager } = require('react-native') as typeof import('react-native');
  InteractionManager.setDeadline(16);
  if (settings.testPhone) void import('./src/shell/testPhone.web');
});
