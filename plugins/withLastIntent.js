/**
 * What opened the app: a tapped message, a link or the panic shortcut. Android gives it again to whoever comes back by the
 * latest apps, after it ended the app in the background or the user left it with the back button.
 */
const { withMainActivity } = require('expo/config-plugins');

const start = '    super.onCreate(null)\n  }\n';

const followed = `    // What opened the app before was followed then.
    if (savedInstanceState != null || intent.flags and android.content.Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY != 0)
      intent = android.content.Intent(android.content.Intent.ACTION_MAIN)
`;

const newest = `
  // It may come before any of the app's own code runs, which asks for it later. The icon brings neither a link nor a message,
  // though many launchers add extras of their own: what came before it may still wait, for a sign-in.
  override fun onNewIntent(intent: android.content.Intent) {
    if (intent.data != null || intent.hasExtra("google.message_id")) setIntent(intent)
    super.onNewIntent(intent)
  }
`;

module.exports = (config) =>
  withMainActivity(config, (step) => {
    const { contents } = step.modResults;
    if (contents.includes(newest)) return step;
    if (!contents.includes(start))
      throw new Error("The main activity's template changed: plugins/withLastIntent.js has to follow it.");
    step.modResults.contents = contents.replace(start, followed + start + newest);
    return step;
  });
