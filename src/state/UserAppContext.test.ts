/*
 * Checks how a user's record is turned into app settings: the fallbacks for missing values, limits
 * of zero, and key lists that become sets.
 */
import { buildUserAppContext } from './UserAppContext';

it.each([
  ['nothing allowed yet', {}, { disableFollow: true, canAddQuibAction: true, regularQuibByteLimit: 320 }],
  [
    'a long limit of its own',
    { canAddLinks: true, regularQuibByteLimit: 1024 },
    { disableFollow: false, regularQuibByteLimit: 1024, longQuibByteLimit: 320 },
  ],
  ['zero limits', { regularQuibByteLimit: 0, longQuibByteLimit: 0 }, { longQuibByteLimit: 320 }],
  [
    'roles in channels',
    { adminForChannelKeys: ['cooking'] },
    { adminForChannelKeys: new Set(['cooking']), modOfChannelKeys: new Set() },
  ],
])('reads a record with %s', (_, record, expected) => {
  // Only the fields listed in a case are compared; the rest of the context may hold anything.
  expect(buildUserAppContext(record)).toMatchObject(expected);
});
