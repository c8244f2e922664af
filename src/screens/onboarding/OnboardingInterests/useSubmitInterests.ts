/*
 * Ends the interests step by sending either the chosen interests or one fixed fallback, then
 * marking the nudge as done. Both ways out go through the same submit function, so they share the
 * busy flag and the failure text given to useFinishStep.
 */
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useSubmitOnboardingSelectedInterests } from '@/api/onboarding/onboardingInterests';
import { useMarkNudgedForInterests } from '@/api/onboarding/signUpSteps';
import { useFinishStep } from '@/components/onboarding/useFinishStep';
import { interestWhenSkipped, type SelectedInterest } from './interests';
import { useSelectedInterests } from './SelectedInterests';

export const useSubmitInterests = () => {
  const submitSelected = useSubmitOnboardingSelectedInterests();
  const markNudged = useMarkNudgedForInterests();
  const { selectedInterests } = useSelectedInterests();
  const { trackEvent } = useAnalytics();
  const { finish, isBusy } = useFinishStep({
    routeName: 'OnboardingInterests',
    step: 'interests_nudge',
    failure: 'There was a problem storing your preferences',
  });

  const submit = (interests: SelectedInterest[]) =>
    finish(() => {
      // Fire and forget: on failure the feed just starts out less personalized.
      submitSelected({ interests, promptingExistingUsers: false }).catch(() => {});
      // Only this promise goes back to finish, so the step's outcome depends on the mark and not
      // on the interests request, which may still be running.
      return markNudged();
    });

  return {
    isBusy,
    proceed: () => {
      // Map values come in insertion order, so the list goes out in the order of selection.
      const interests = [...selectedInterests.values()];
      trackEvent(MobileAmpEvent.SubmitSelectedOnboardingInterests, { count: interests.length });
      return submit(interests);
    },
    skip: () => {
      trackEvent(MobileAmpEvent.SkippedOnboardingInterests);
      return submit([interestWhenSkipped]);
    },
  };
};
