import { useEffect, useEffectEvent, useState } from 'react';
import { useAuthToken } from '@/account/AuthToken';
import { useWallet } from '@/account/Wallet';
import { useVellomireApiClient } from '@/api/client/VellomireApiClientProvider';
import { fetchOnboardingStateAndAuthToken, useStoreOnboardingState } from '@/api/onboarding/onboardingState';
import { useAdvance } from '@/components/onboarding/useAdvance';
import { trackError } from '@/errors/trackError';

/** Making a key keeps the phone busy for a moment: the spinner must stand before it begins. */
const timeToDraw = 150;

type Answer = Awaited<ReturnType<typeof fetchOnboardingStateAndAuthToken>>;

/** Begins an account with a key of its own, then opens the first step of the sign-up in the place of this screen. */
export const useCreateCustodyKey = () => {
  const { apiClient } = useVellomireApiClient();
  const { generateWallet, wallet } = useWallet();
  const { setAuthToken } = useAuthToken();
  const storeOnboardingState = useStoreOnboardingState();
  const advance = useAdvance();
  const [failure, setFailure] = useState<unknown>();

  const createKey = async (isOpen: () => boolean) => {
    let answer: Answer | undefined;
    await generateWallet({
      onGenerated: async generated => {
        answer = await fetchOnboardingStateAndAuthToken(apiClient, generated.wallet);
        // A creation that was left behind must not put its key in the place of a later one.
        if (!isOpen()) throw new Error('The creation of the account was left');
      },
    });
    return answer;
  };

  const begin = async (isOpen: () => boolean) => {
    // A key that is here already belongs to a sign-up that has begun, which goes on.
    const answer = wallet
      ? await fetchOnboardingStateAndAuthToken(apiClient, wallet)
      : await createKey(isOpen);
    if (!answer || !isOpen()) return;
    // Only now, or a key that could not be stored would leave them behind.
    void setAuthToken({ authToken: answer.result.token });
    storeOnboardingState(answer);
    advance('OnboardingBackUpMnemonic', answer, 'replace');
  };

  const run = async (isOpen: () => boolean) => {
    try {
      await begin(isOpen);
    } catch (error) {
      if (!isOpen()) return;
      trackError(error);
      setFailure(error);
    }
  };

  const runOnce = useEffectEvent(run);
  useEffect(() => {
    if (failure) return;
    let isOpen = true;
    const timer = setTimeout(() => runOnce(() => isOpen), timeToDraw);
    return () => {
      isOpen = false;
      clearTimeout(timer);
    };
  }, [failure]);

  return { failure, retry: async () => setFailure(undefined) };
};
