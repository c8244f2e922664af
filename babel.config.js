module.exports = api => {
  const isForBrowser = api.caller(caller => caller?.platform) === 'web';
  return {
    presets: [['babel-preset-expo', isForBrowser ? { worklets: false, reanimated: false } : {}]],
    // Worklets run on the main thread in browsers, so their serialized source can be left out.
    plugins: isForBrowser ? [['react-native-worklets/plugin', { omitNativeOnlyData: true }]] : [],
    // Metro adds the React Compiler itself; enable it here so that tests run compiled code too.
    overrides: api.env('test')
      ? [{ exclude: /\.test\.tsx?$/, plugins: ['babel-plugin-react-compiler'] }]
      : [],
  };
};
