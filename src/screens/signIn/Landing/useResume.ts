import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { useWallet } from '@/account/Wallet';
import { useVellomireApiClient } from '@/api/client/VellomireApiClientProvider';
import { fetchOnboardingStateAndAuthToken, useStoreOnboardingState } from '@/api/onboarding/onboardingState';
import { useAdvance } from '@/components/onboarding/useAdvance';
import { useNavigationHistory } from '@/state/NavigationHistory';

/** Goes on with a sign-up that was left half-way. Rejects when it can't be told how far it had come. */
export const useResume = () => {
  const { mnemonic, signMessage } = useWallet();
  const { apiClient } = useVellomireApiClient();
  const { isFocused } = useNavigation();
  const storeOnboardingState = useStoreOnboardingState();
  const advance = useAdvance();
  return async () => {
    if (!mnemonic) throw new Error('No wallet in provider');
    const answer = await fetchOnboardingStateAndAuthToken(apiClient, { signMessage });
    // Meanwhile the person may have gone elsewhere, perhaps to sign in to another account.
    if (!isFocused()) return;
    storeOnboardingState(answer);
    // Returning to a step rather than pushing it: the resume at the start may still be under way.
    advance('OnboardingBackUpMnemonic', answer, 'navigate');
  };
};

/** At the start of the app the sign-up goes on by itself. A person who comes back here has left it on purpose. */
export const useResumeAtStart = (resume: () => Promise<void>) => {
  const { mnemonic } = useWallet();
  const { navigationHistory } = useNavigationHistory();

  const resumeUntouched = useEffectEvent(() => {
    const start = navigationHistory.findIndex(({ type }) => type === 'startAgain');
    const sinceStart = start < 0 ? navigationHistory : navigationHistory.slice(0, start);
    const wasElsewhere = sinceStart.some(({ type, name }) => type === 'screenFocused' && name !== 'Landing');
    // The person can still press a button, which tells them more.
    if (!wasElsewhere) resume().catch(() => {});
  });
  useEffect(() => {
    if (mnemonic) resumeUntouched();
  }, [mnemonic]);
};
