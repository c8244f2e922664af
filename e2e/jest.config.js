const importAsRequire = require.resolve('../scripts/importAsRequire');

module.exports = {
  rootDir: '..',
  roots: ['<rootDir>/e2e'],
  testEnvironment: '<rootDir>/e2e/environment.js',
  // Only strips types, so that functions passed to `page.evaluate` don't depend on Babel's helpers.
  transform: {
    '\\.ts$': [
      'babel-jest',
      {
        configFile: false,
        presets: ['@babel/preset-typescript'],
        plugins: [importAsRequire, '@babel/plugin-transform-modules-commonjs'],
      },
    ],
    // The backend's upload server comes as ES modules only.
    '/node_modules/.+\\.m?js$': ['babel-jest', { plugins: [importAsRequire] }],
  },
  transformIgnorePatterns: ['/node_modules/(?!expo/virtual/|@tus/|srvx/)'],
  moduleNameMapper: { '^@/(.*)$': '<rootDir>/src/$1' },
  // The tests run against a production build.
  globals: { __DEV__: false },
  // Longer than Playwright's 30 s per step, whose error says what it was waiting for.
  testTimeout: 180_000,
  maxWorkers: '50%',
  workerGracefulExitTimeout: 10_000,
};
