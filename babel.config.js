/** What phones run on another thread they also need as a text; in the browser it would be a tenth of the page. */
module.exports = (api) => ({
  presets: [['babel-preset-expo', { web: { worklets: false } }]],
  plugins: api.caller((caller) => caller?.platform === 'web')
    ? [['react-native-worklets/plugin', { omitNativeOnlyData: true }]]
    : [],
});
