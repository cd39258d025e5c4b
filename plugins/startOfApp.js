/** What iPhones do before any of the app's own code runs. */
const { withAppDelegate } = require('expo/config-plugins');

const start = '    let delegate = ReactNativeDelegate()\n';

module.exports = (config, lines) =>
  withAppDelegate(config, (step) => {
    const { contents } = step.modResults;
    if (contents.includes(lines)) return step;
    if (!contents.includes(start))
      throw new Error("The app delegate's template changed: plugins/startOfApp.js has to follow it.");
    step.modResults.contents = contents.replace(start, `${lines}\n${start}`);
    return step;
  });
