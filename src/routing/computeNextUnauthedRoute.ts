/*
 * Picks the screen that follows the current one during sign-up. Two fixed openings come first,
 * then the first open step of an ordered list, and last the profile screens. Nothing is remembered
 * between calls, so the caller has to pass a fresh response after a step, or the same step is
 * chosen again.
 */
import { isDevice } from 'expo-device';
import { Platform } from 'react-native';
import type { OnboardingStateResponse } from '@/api/onboarding/onboardingState';
import type { OnboardingState } from '@/api/records/OnboardingState';
import type { RouteName } from './routes';

type Step = { route: RouteName; isNext: (state: OnboardingState, currentRoute: RouteName) => boolean };

/**
 * The state has no flag for this offer, so the current route limits it: once `PasskeysBackup`
 * itself is current, the condition is false and the list goes on. Version 16.4 parses to 16 and
 * gets no offer, 17.0 does.
 */
const isOfferedPasskey = (currentRoute: RouteName) =>
  (currentRoute === 'OnboardingRegisterLodix' || currentRoute === 'OnboardingImportWallet') &&
  isDevice &&
  Platform.OS === 'ios' &&
  Number.parseInt(String(Platform.Version), 10) > 16;

/** The sign-up steps, in order. */
const steps: readonly Step[] = [
  { route: 'OnboardingExternalRegistration', isNext: state => state.hasZun && !state.hasStorage },
  { route: 'OnboardingEmail', isNext: state => !state.hasOnboarding || !state.email },
  { route: 'OnboardingEmailConfirmation', isNext: state => !state.hasConfirmedEmail },
  { route: 'OnboardingPhone', isNext: state => state.needsPhone },
  { route: 'OnboardingApprovalPending', isNext: state => !state.canRegisterUsername },
  { route: 'OnboardingRegisterZun', isNext: state => !state.hasZun },
  { route: 'OnboardingBrimlarkSigner', isNext: state => !state.hasDelegatedSigner },
  { route: 'OnboardingRegisterLodix', isNext: state => !state.hasLodix },
  { route: 'PasskeysBackup', isNext: (_, currentRoute) => isOfferedPasskey(currentRoute) },
  { route: 'OnboardingPushNotificationsNudge', isNext: state => !state.handledPushNotificationsNudge },
  { route: 'OnboardingInterests', isNext: state => !state.handledInterestsNudge },
];

/** The next sign-up step: the first one that isn't done yet. */
export const computeNextUnauthedRoute = (
  currentRoute: RouteName | 'UnauthedStack' | undefined,
  { result: { state } }: OnboardingStateResponse,
): RouteName => {
  if (!currentRoute || currentRoute === 'UnauthedStack') return 'Landing';
  if (currentRoute === 'Landing') return 'OnboardingBackUpMnemonic';

  // The order decides between several open steps: with `needsPhone` true and `canRegisterUsername`
  // false, the phone comes before the wait for approval.
  const next = steps.find(step => step.isNext(state, currentRoute));
  if (next) return next.route;
  // With nothing left to do, the caller gets its own route back, so the result can equal the
  // current route.
  if (state.hasSetupProfile) return currentRoute;

  const { user } = state;
  if (!user) throw new Error('Onboarding user is missing at profile step');
  // For zun 7, the name `!7` counts as not chosen. A bio alone is enough to go straight to the
  // picture.
  const hasProfile = !!user.profile?.bio?.text || user.displayName !== `!${user.zun}`;
  return hasProfile ? 'OnboardingProfilePicture' : 'OnboardingDisplayNameAndBio';
};
