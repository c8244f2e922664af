import type { ExpoConfig } from 'expo/config';

const config: ExpoConfig = {
  name: 'Brimlark',
  slug: 'brimlark',
  version: '1.0.0',
  scheme: 'vellomire',
  platforms: ['ios', 'android', 'web'],
  experiments: { reactCompiler: true },
  web: { bundler: 'metro', output: 'single' },
};

export default config;
