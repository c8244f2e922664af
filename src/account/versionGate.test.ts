/*
 * Compares versions and builds with 2.1.0 (500), first as minimums for the gate, then as the
 * running version.
 */
import { hasVersionChanged, isVersionGreaterThan } from './Version';
import { checkVersion } from './versionGate';

const running = { nativeApplicationVersion: '2.1.0', nativeBuildVersion: '500' };

// Version and build are judged separately: a minimum of 2.0.0 (501) is missed by the build alone,
// while a minimum without a build is never missed.
test.each([
  ['2.1.0', '500', false],
  ['2.1.1', '500', true],
  ['2.0.0', '501', true],
  ['1.9.9', '400', false],
  ['3.0.0', undefined, false],
])('against the minimum %s (%s), 2.1.0 (500) is too old: %s', (version, build, isTooOld) => {
  const required = { minNativeAppVersion: version, minNativeBuildVersion: build };
  // Only the prompt fields are set, so falling short must give 'available', not 'required'.
  const available = { minNativeAppVersionForPrompt: version, minNativeBuildVersionForPrompt: build };
  expect(checkVersion(running, required)).toBe(isTooOld ? 'required' : 'current');
  expect(checkVersion(running, available)).toBe(isTooOld ? 'available' : 'current');
  expect(checkVersion({ ...running, nativeBuildVersion: null }, required)).toBe('current');
});

// Here a higher version wins despite a lower build, as 2.10.0 (1) shows; the build decides between
// equal versions.
test.each([
  ['2.1.0', '501', true],
  ['2.1.0', '500', false],
  ['2.1.0', '499', false],
  ['2.10.0', '1', true],
  [null, '501', false],
])('running %s (%s) is greater than 2.1.0 (500): %s', (version, build, isGreater) => {
  const record = { releaseChannel: null, updateId: null };
  const current = { ...record, nativeApplicationVersion: version, nativeBuildVersion: build };
  expect(isVersionGreaterThan(current, '2.1.0', '500')).toBe(isGreater);
  expect(hasVersionChanged(null, current)).toBe(true);
  // A copy shows that the fields are compared, not the object's identity.
  expect(hasVersionChanged({ ...current }, current)).toBe(false);
  expect(hasVersionChanged({ ...current, updateId: 'new' }, current)).toBe(true);
});
