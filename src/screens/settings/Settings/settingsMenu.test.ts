import { buildLine } from './buildLine';
import { settingsRows } from './settingsRows';

test.each([
  ['canAccessZints', 'Zints'],
  ['contactsEnabled', 'Contacts'],
  ['canBuyStorage', 'Storage'],
  ['devMode', 'Developer'],
])('without %s, only "%s" is hidden', (condition, name) => {
  const all = { canAccessZints: true, contactsEnabled: true, canBuyStorage: true, devMode: true };
  const shown = settingsRows({ ...all, [condition]: false });
  expect(settingsRows(all).filter(row => !shown.includes(row))).toMatchObject([{ name }]);
});

const phone = { nativeApplicationVersion: '1.2', nativeBuildVersion: '34', releaseChannel: 'beta' };

test.each([
  ['Build v1.2 (34)', phone, false],
  ['Build v1.2 (34) beta', phone, true],
  ['Web build', { nativeApplicationVersion: null, nativeBuildVersion: null, releaseChannel: null }, true],
])('the build line reads "%s"', (line, build, isAdmin) => {
  expect(buildLine(build, isAdmin)).toBe(line);
});
