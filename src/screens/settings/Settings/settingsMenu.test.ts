/*
 * Checks the plain functions behind the settings menu, without rendering: which rows are hidden,
 * how the build line reads and what the log-out message says. Each table starts from a complete
 * set of inputs and changes just what its case is about.
 */
import { buildLine } from './buildLine';
import { comeBackMessage } from './comeBackMessage';
import { settingsRows } from './settingsRows';

test.each([
  ['canAccessZints', 'Zints'],
  ['contactsEnabled', 'Contacts'],
  ['canBuyStorage', 'Storage'],
  ['devMode', 'Developer'],
])('without %s, only "%s" is hidden', (condition, name) => {
  // The full menu is the baseline, and one condition at a time is switched off.
  const all = { canAccessZints: true, contactsEnabled: true, canBuyStorage: true, devMode: true };
  const shown = settingsRows({ ...all, [condition]: false });
  // The rows are compared by identity, which works because settingsRows filters one shared array
  // and doesn't copy its rows. The expected array has one entry, so hiding a second row would fail
  // too.
  expect(settingsRows(all).filter(row => !shown.includes(row))).toMatchObject([{ name }]);
});

const phone = { nativeApplicationVersion: '1.2', nativeBuildVersion: '34', releaseChannel: 'beta' };

// The last case is an admin without a release channel, who sees no suffix.
test.each([
  ['Build v1.2 (34)', phone, false],
  ['Build v1.2 (34) beta', phone, true],
  ['Web build', { nativeApplicationVersion: null, nativeBuildVersion: null, releaseChannel: null }, true],
])('the build line reads "%s"', (line, build, isAdmin) => {
  expect(buildLine(build, isAdmin)).toBe(line);
});

test.each([
  [{}, 'your recovery phrase. Please check that you have it.'],
  [
    { isPhraseUnseen: true },
    "your recovery phrase. You haven't seen it yet. Please save it first: it's in the settings, under Advanced.",
  ],
  [
    { hasPasskey: true, isPhraseUnseen: true },
    'your passkey or your recovery phrase. Please check that you have one of them.',
  ],
  [
    { hasPhrase: false },
    'the recovery phrase you wrote down when you signed up. Please check that you have it.',
  ],
  [
    { hasEmail: true },
    'your recovery phrase. Please check that you have it. If not, you can ask for recovery by email. It brings back your account, but not the money in its wallet.',
  ],
])('what an account with %j needs to come back', (ways, needed) => {
  // The case's own fields come last, so they override these defaults.
  const account = { hasPhrase: true, isPhraseUnseen: false, hasPasskey: false, hasEmail: false, ...ways };
  expect(comeBackMessage(account)).toBe(`To sign in again, you need ${needed}`);
});
