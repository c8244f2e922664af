module.exports = api => ({
  presets: ['babel-preset-expo'],
  // The bundler adds the compiler by itself; the tests try what it makes of the code as well.
  overrides: api.env('test') ? [{ exclude: /\.test\.tsx?$/, plugins: ['babel-plugin-react-compiler'] }] : [],
});
