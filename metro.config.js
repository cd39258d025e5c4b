const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// expo-sqlite's browser build loads wa-sqlite.wasm as an asset.
config.resolver.assetExts.push('wasm');

const leftOut = [
  // The QR codes have no logo in them: what reads and draws one would be 225 KB of the app.
  './LogoSVG',
  // The call audio's browser package names a worker that it doesn't ship; calls need none.
  'main-bin-multi.worker.js',
];
config.resolver.resolveRequest = (context, name, platform) =>
  leftOut.includes(name) ? { type: 'empty' } : context.resolveRequest(context, name, platform);

// A module runs when something of it is first used, so that the start pays for the first screen alone.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: false, inlineRequires: true },
});

module.exports = config;
