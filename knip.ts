import type { KnipConfig } from 'knip';

/**
 * Finds what nothing uses, and with `--production` also what only tests use.
 */
const config: KnipConfig = {
  include: ['files', 'exports', 'types'],
  entry: [
    'index.ts!',
    'backend/server.ts!',
    // Named in metro.config.js.
    'src/navigation/linking/browserHistory.js!',
    'src/wallet/embedded/vendorChains.ts!',
    'scripts/*.{ts,mjs}',
    'scripts/phone/run.ts',
    'e2e/*.{js,test.ts}',
  ],
  project: [
    '{src,backend}/**/*.{ts,tsx}!',
    '{e2e,scripts}/**/*.ts',
    '!**/*.test.{ts,tsx}!',
    '!{src,backend}/testing/**!',
  ],
  // Tests may read what a file exports for them alone.
  ignoreExportsUsedInFile: process.argv.includes('--production') || { interface: true, type: true },
  // Data families stay without a use. Beside used exports they have the tag `@public`; files of their own are listed.
  ignoreFiles: [
    'src/api/account/apiKeys.ts',
    'src/api/app/health.ts',
    'src/api/channels/suggestedChannels.ts',
    'src/api/devices/deviceKeys.ts',
    'src/api/feed/adminFeed.ts',
    'src/api/quibs/polls.ts',
    'src/api/users/pendingAdminReviews.ts',
  ],
  // The key store is complete, though no screen reads its end-to-end inbox.
  ignore: ['src/cryptography/**'],
};

export default config;
