/*
 * Decides what the create button does. Without a stored phrase it opens the backup step directly;
 * with one, it first asks whether to continue, start over or cancel. The caller supplies the
 * resume function, and the whole run counts as busy, including the wait for the user's answer.
 */
import { useWallet } from '@/account/Wallet';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { offerStoredPhrase, readStoredPhrase } from '@/components/onboarding/storedPhrase';
import { useRootToast } from '@/components/toasts/useRootToast';
import { describeRemedy } from '@/errors/describeRemedy';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { askToChoose } from '@/platform/askToChoose';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';
import { usePush } from '@/routing/useNavigationMethods';

const askToResume = () =>
  askToChoose({
    title: 'Resume account creation?',
    message: 'You started signing up before. Would you like to continue where you left off or start again?',
    choices: {
      resume: { text: 'Continue', isPreferred: true },
      startOver: { text: 'Start over', style: 'destructive' },
      cancel: { text: 'Cancel', style: 'cancel' },
    },
  });

/** Starts a sign-up, unless the user prefers to resume an unfinished one. */
export const useCreateAccount = (resume: () => Promise<void>) => {
  const { signOut } = useWallet();
  const push = usePush();
  const navigateAfterWork = useNavigateAfterWork();
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();

  const proceed = () =>
    resume().catch(error => {
      // Advice for the particular error comes first, the general text second. As the failure is
      // caught here, it doesn't reach useAsyncAction.
      const text = describeRemedy(error) ?? 'We could not continue your sign-up. Please try again.';
      toast.show(text, { type: 'danger' });
    });

  const startOver = async () => {
    // Must come before signOut: a falsy result ends the attempt with the current account still in
    // place.
    if (!(await offerStoredPhrase('previousAccount'))) return;
    await signOut();
    // The user may have started signing in while the request was pending.
    await navigateAfterWork(actions => actions.push('OnboardingBackUpMnemonic'));
  };

  const begin = async () => {
    // A stored phrase is taken as the sign of an unfinished sign-up.
    if (!(await readStoredPhrase())) return push('OnboardingBackUpMnemonic');
    const choice = await askToResume();
    // Cancelling ends in the last branch, which starts nothing and signs nobody out, but still
    // offers the stored phrase.
    if (choice === 'resume') await proceed();
    else if (choice === 'startOver') await startOver();
    else await offerStoredPhrase('currentAccount');
  };

  const { run: createAccount, isBusy } = useAsyncAction(async () => {
    // Recorded before any question is asked, so cancelled attempts count too.
    trackEvent(AmpEvent.PressSignUp, { version: 2 });
    await begin();
  });
  return { createAccount, isBusy };
};
