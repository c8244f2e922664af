import { useEffect, useEffectEvent, useState } from 'react';
import { useAuthToken } from '@/account/AuthToken';
import { useWallet } from '@/account/Wallet';
import { useVellomireApiClient } from '@/api/client/VellomireApiClientProvider';
import {
  fetchOnboardingStateAndAuthToken,
  type OnboardingStateAnswer,
  useStoreOnboardingState,
} from '@/api/onboardingState';
import type { AuthToken } from '@/api/records/OnboardingState';
import { trackError } from '@/app/errors/trackError';
import { useAdvance } from '../onboarding/useAdvance';

/** Making a key keeps the phone busy for a moment: the spinner must stand before it begins. */
const timeToDraw = 150;

type Answer = OnboardingStateAnswer & { result: { token: AuthToken } };

/** Begins an account with a key of its own, then opens the first step of the sign-up in the place of this screen. */
export const useCreateCustodyKey = () => {
  const { apiClient } = useVellomireApiClient();
  const { generateWallet, wallet } = useWallet();
  const { setAuthToken } = useAuthToken();
  const storeOnboardingState = useStoreOnboardingState();
  const advance = useAdvance();
  const [failure, setFailure] = useState<unknown>();

  const install = (answer: Answer) => {
    void setAuthToken({ authToken: answer.result.token });
    storeOnboardingState(answer);
    return answer;
  };

  const createKey = async (isOpen: () => boolean) => {
    let answer: OnboardingStateAnswer | undefined;
    await generateWallet({
      onGenerated: async generated => {
        const fetched = await fetchOnboardingStateAndAuthToken(apiClient, generated.wallet);
        // A creation that was left behind must not put its key in the place of a later one.
        if (!isOpen()) throw new Error('The creation of the account was left');
        answer = install(fetched);
      },
    });
    return answer;
  };

  const begin = async (isOpen: () => boolean) => {
    // A key that is here already belongs to a sign-up that has begun, which goes on.
    const answer = wallet
      ? install(await fetchOnboardingStateAndAuthToken(apiClient, wallet))
      : await createKey(isOpen);
    if (answer && isOpen()) advance('OnboardingBackUpMnemonic', answer, 'replace');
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
