const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// expo-sqlite's browser build loads wa-sqlite.wasm as an asset.
config.resolver.assetExts.push('wasm');

// The QR codes have no logo in them: what reads and draws one would be 225 KB of the app.
config.resolver.resolveRequest = (context, name, platform) =>
  name === './LogoSVG' ? { type: 'empty' } : context.resolveRequest(context, name, platform);

// A module runs when something of it is first used, so that the start pays for the first screen alone.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: false, inlineRequires: true },
});

module.exports = config;
