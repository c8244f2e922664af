const { transform, transformIgnorePatterns } = require('jest-expo/jest-preset');

const sources = '\\.[jt]sx?$';
const [babelJest, babelOptions] = transform[sources];

const shared = {
  moduleNameMapper: { '^@/(.*)$': '<rootDir>/src/$1' },
  testPathIgnorePatterns: ['/node_modules/', '/e2e/', '/.scratch/', '/dist/'],
};

module.exports = {
  // A test that loads modules lazily pays for their first transform, which is slow on a cold cache.
  testTimeout: 120_000,
  maxWorkers: '50%',
  // A busy machine needs more than the default 500 ms, and Jest would report that as a leak.
  workerGracefulExitTimeout: 10_000,
  projects: [
    {
      ...shared,
      displayName: 'app',
      preset: 'jest-expo',
      testPathIgnorePatterns: [...shared.testPathIgnorePatterns, '<rootDir>/backend/', '<rootDir>/scripts/'],
      transform: {
        [sources]: [babelJest, { ...babelOptions, plugins: [require.resolve('./scripts/importAsRequire')] }],
      },
      resolver: 'react-native-reanimated/jest/resolver',
      setupFiles: ['<rootDir>/src/testing/setup.ts'],
      transformIgnorePatterns: transformIgnorePatterns.map(pattern =>
        pattern.replace('(?!(', '(?!(@shopify|'),
      ),
    },
    // Runs in plain Node.js, without the React Native mocks that replace fetch and other globals.
    {
      ...shared,
      displayName: 'backend',
      roots: ['<rootDir>/backend', '<rootDir>/scripts'],
      transform: {
        '\\.m?[jt]sx?$': ['babel-jest', { plugins: [require.resolve('./scripts/importAsRequire')] }],
      },
      transformIgnorePatterns: ['/node_modules/(?!expo/virtual/|@tus/|srvx/)'],
    },
  ],
};
