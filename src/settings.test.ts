/*
 * Checks how the build's environment variables shape the settings and feature gates, by loading
 * the modules afresh under each environment.
 */
import { localBuildEnv } from '../scripts/localBuild';

const originalEnv = { ...process.env };
afterEach(() => {
  // Object.assign can only overwrite, so names that a test added have to be deleted before the
  // original values are put back.
  for (const name of Object.keys(localBuildEnv())) delete process.env[name];
  Object.assign(process.env, originalEnv);
});

const loadWith = (env: object) => {
  Object.assign(process.env, env);
  // Settings are read while the module loads, so the cached copy must go before the require.
  jest.resetModules();
  const {
    isLocalBuild,
    ADMIN_ZUNS,
    serverConfiguration,
  }: typeof import('./settings') = require('./settings');
  const { experiments }: typeof import('./platform/experiments') = require('./platform/experiments');
  return {
    isLocalBuild,
    admins: ADMIN_ZUNS.size,
    hasWallet: experiments.isOn('brimlark_wallet'),
    stream: serverConfiguration.wsUrl,
  };
};

test('a build without settings has no admin and no open gate', () => {
  expect(loadWith({})).toEqual({
    isLocalBuild: false,
    admins: 0,
    hasWallet: false,
    stream: 'wss://ws.vellomire.com/stream',
  });
});

test('a local build opens the gates and names an admin', () => {
  expect(loadWith(localBuildEnv('http://localhost:4000'))).toEqual({
    isLocalBuild: true,
    admins: 1,
    hasWallet: true,
    stream: 'ws://localhost:4000/stream',
  });
});
