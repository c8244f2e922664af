/*
 * Follows the sign-up from screen to screen. Each row takes a registration whose listed steps are
 * done, changes a few fields and names the route that must come next. The expected routes appear
 * in the order of the steps, and a row with two gaps shows which of them wins.
 */
import type { OnboardingState } from '@/api/records/OnboardingState';
import { computeNextUnauthedRoute } from './computeNextUnauthedRoute';
import type { RouteName } from './routes';

/**
 * `!` and the zun make the placeholder name, which counts as not chosen. There is no bio either,
 * so the profile part begins with the name.
 */
const newcomer = { zun: 7, displayName: '!7' };

/**
 * Only the profile is left to do here, so a row's result comes from its own changes.
 */
const registered = {
  email: 'a@b.example',
  hasOnboarding: true,
  hasConfirmedEmail: true,
  needsPhone: false,
  canRegisterUsername: true,
  hasZun: true,
  hasStorage: true,
  hasDelegatedSigner: true,
  hasLodix: true,
  handledPushNotificationsNudge: true,
  handledInterestsNudge: true,
  hasSetupProfile: false,
  user: newcomer,
} as OnboardingState;

// Without a zun, missing storage doesn't matter: the external registration asks for `hasZun`
// first, so that row goes on to `OnboardingRegisterZun`. In the last row `hasSetupProfile` returns
// the current route before the user is looked at, so the missing user raises no error.
it.each<
  [current: RouteName | 'UnauthedStack' | undefined, missing: Partial<OnboardingState>, next: RouteName]
>([
  [undefined, {}, 'Landing'],
  ['UnauthedStack', {}, 'Landing'],
  ['Landing', {}, 'OnboardingBackUpMnemonic'],
  ['OnboardingEmail', { hasStorage: false, email: '' }, 'OnboardingExternalRegistration'],
  ['OnboardingBackUpMnemonic', { email: '' }, 'OnboardingEmail'],
  ['OnboardingBackUpMnemonic', { hasOnboarding: false }, 'OnboardingEmail'],
  ['OnboardingEmail', { hasConfirmedEmail: false }, 'OnboardingEmailConfirmation'],
  ['OnboardingEmail', { needsPhone: true, canRegisterUsername: false }, 'OnboardingPhone'],
  ['OnboardingPhone', { canRegisterUsername: false, hasZun: false }, 'OnboardingApprovalPending'],
  ['OnboardingApprovalPending', { hasZun: false, hasStorage: false }, 'OnboardingRegisterZun'],
  ['OnboardingRegisterZun', { hasDelegatedSigner: false, hasLodix: false }, 'OnboardingBrimlarkSigner'],
  ['OnboardingBrimlarkSigner', { hasLodix: false }, 'OnboardingRegisterLodix'],
  ['OnboardingRegisterLodix', { handledPushNotificationsNudge: false }, 'OnboardingPushNotificationsNudge'],
  ['OnboardingPushNotificationsNudge', { handledInterestsNudge: false }, 'OnboardingInterests'],
  ['OnboardingInterests', {}, 'OnboardingDisplayNameAndBio'],
  ['OnboardingInterests', { user: { ...newcomer, displayName: 'Ann' } }, 'OnboardingProfilePicture'],
  [
    'OnboardingInterests',
    { user: { ...newcomer, profile: { bio: { text: 'gm' } } } },
    'OnboardingProfilePicture',
  ],
  ['OnboardingProfilePicture', { hasSetupProfile: true, user: undefined }, 'OnboardingProfilePicture'],
])('from %s with %j goes to %s', (current, missing, next) => {
  // The row's fields are spread last, so that even an `undefined` replaces the registered value.
  expect(computeNextUnauthedRoute(current, { result: { state: { ...registered, ...missing } } })).toBe(next);
});

// No listed step is open and `hasSetupProfile` is false, so nothing returns before the user is
// needed.
it('fails when the profile step has no user', () => {
  const state = { ...registered, user: undefined };
  expect(() => computeNextUnauthedRoute('OnboardingInterests', { result: { state } })).toThrow(
    'Onboarding user is missing at profile step',
  );
});
