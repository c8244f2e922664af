import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { useAuthToken } from '@/account/AuthToken';
import { useWallet } from '@/account/Wallet';
import { useVellomireApiClient } from '@/api/client/VellomireApiClientProvider';
import { fetchOnboardingStateAndAuthToken, useStoreOnboardingState } from '@/api/onboarding/onboardingState';
import { useAdvance } from '@/components/onboarding/useAdvance';
import { useNavigationHistory } from '@/state/NavigationHistory';
import { recoveryAddressKey } from '@/storage/keys';
import { storage } from '@/storage/syncStorage';
import { useFindLostProposal } from '../useFindLostProposal';

/** Resumes an unfinished sign-up or recovery. Rejects if its state can't be loaded. */
export const useResume = () => {
  const { beginSignIn, finishSignOut, getAddress, getCurrent, signMessage } = useWallet();
  const { apiClient } = useVellomireApiClient();
  const { setAuthToken } = useAuthToken();
  const { isFocused } = useNavigation();
  const storeOnboardingState = useStoreOnboardingState();
  const findLostProposal = useFindLostProposal();
  const advance = useAdvance();
  return async ({ isAtStart = false } = {}) => {
    const isLatest = beginSignIn();
    await finishSignOut();
    if (!getCurrent()?.mnemonic) throw new Error('No wallet in provider');
    const response = await fetchOnboardingStateAndAuthToken(apiClient, { signMessage });
    const isSigningUp = response.result.state.hasOnboarding;
    const goOnRecovering = isSigningUp ? undefined : await findLostProposal();
    // The user may have navigated away meanwhile, or chosen another account.
    if (!isFocused() || !isLatest()) return;
    if (goOnRecovering) return goOnRecovering();
    // A recovery that hasn't been proposed goes on from its link.
    if (isAtStart && !isSigningUp && storage.getString(recoveryAddressKey) === getAddress()) return;
    // A sign-in that was left may have set another account's.
    void setAuthToken({ authToken: response.result.token });
    storeOnboardingState(response);
    // Navigate rather than push: the automatic resume at launch may still be running.
    advance('OnboardingBackUpMnemonic', response, 'navigate');
  };
};

/** Resumes the sign-up automatically at launch, but not when the user has navigated back here or is signing in. */
export const useResumeAtStart = (resume: ReturnType<typeof useResume>, isSigningIn: boolean) => {
  const { mnemonic } = useWallet();
  const { navigationHistory } = useNavigationHistory();

  const resumeUntouched = useEffectEvent(() => {
    const start = navigationHistory.findIndex(({ type }) => type === 'startAgain');
    const sinceStart = start < 0 ? navigationHistory : navigationHistory.slice(0, start);
    const wasElsewhere = sinceStart.some(({ type, name }) => type === 'screenFocused' && name !== 'Landing');
    // On failure the user can still press a button, which shows the error.
    if (!wasElsewhere && !isSigningIn) resume({ isAtStart: true }).catch(() => {});
  });
  useEffect(() => {
    if (mnemonic) resumeUntouched();
  }, [mnemonic]);
};
