module.exports = api => {
  const isForBrowser = api.caller(caller => caller?.platform) === 'web';
  return {
    presets: [['babel-preset-expo', isForBrowser ? { worklets: false, reanimated: false } : {}]],
    // A browser has one thread: it needs no second copy of the animations' code, as text for another.
    plugins: isForBrowser ? [['react-native-worklets/plugin', { omitNativeOnlyData: true }]] : [],
    // The bundler adds the compiler by itself; the tests try what it makes of the code as well.
    overrides: api.env('test')
      ? [{ exclude: /\.test\.tsx?$/, plugins: ['babel-plugin-react-compiler'] }]
      : [],
  };
};
