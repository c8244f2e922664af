import { useSubmitOnboardingSelectedInterests } from '@/api/onboardingInterests';
import { useMarkNudgedForInterests } from '@/api/signUpSteps';
import { MobileAmpEvent } from '@/app/analytics/events';
import { useAnalytics } from '@/app/analytics/useAnalytics';
import { useFinishStep } from '../onboarding/useFinishStep';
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
      // Nobody has to wait for it: without it the feed only starts less personal.
      submitSelected({ interests, promptingExistingUsers: false }).catch(() => {});
      // Only this promise reaches finish, so a failed upload of the interests neither delays the
      // step nor shows its failure message.
      return markNudged();
    });

  return {
    isBusy,
    goOn: () => {
      // The Map's values come in the order of picking. Three picks give a count of 3, and none
      // gives an empty list that is still submitted.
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
