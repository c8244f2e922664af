const { transformIgnorePatterns } = require('jest-expo/jest-preset');

const shared = {
  moduleNameMapper: { '^@/(.*)$': '<rootDir>/src/$1' },
  testPathIgnorePatterns: ['/node_modules/', '/e2e/', '/.scratch/', '/dist/'],
};

module.exports = {
  projects: [
    {
      ...shared,
      displayName: 'app',
      preset: 'jest-expo',
      testPathIgnorePatterns: [...shared.testPathIgnorePatterns, '<rootDir>/backend/', '<rootDir>/scripts/'],
      resolver: 'react-native-reanimated/jest/resolver',
      setupFiles: ['<rootDir>/src/testing/setup.ts'],
      transformIgnorePatterns: transformIgnorePatterns.map(pattern =>
        pattern.replace('(?!(', '(?!(@shopify|'),
      ),
    },
    // A program for Node.js, tested as one: without the phone's stand-ins, which replace fetch and more.
    {
      ...shared,
      displayName: 'backend',
      roots: ['<rootDir>/backend', '<rootDir>/scripts'],
      transformIgnorePatterns: ['/node_modules/(?!expo/virtual/)'],
    },
  ],
};
