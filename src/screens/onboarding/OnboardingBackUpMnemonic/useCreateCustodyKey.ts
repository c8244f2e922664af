import { useEffect, useEffectEvent, useState } from 'react';
import { useAuthToken } from '@/account/AuthToken';
import { useWallet } from '@/account/Wallet';
import { useVellomireApiClient } from '@/api/client/VellomireApiClientProvider';
import { fetchOnboardingStateAndAuthToken, useStoreOnboardingState } from '@/api/onboarding/onboardingState';
import { useAdvance } from '@/components/onboarding/useAdvance';
import { trackError } from '@/errors/trackError';

/** Lets the spinner render first. */
const spinnerDelay = 150;

type StateResponse = Awaited<ReturnType<typeof fetchOnboardingStateAndAuthToken>>;

/** Creates a key for a new account, then replaces this screen with the first sign-up step. */
export const useCreateCustodyKey = () => {
  const { apiClient } = useVellomireApiClient();
  const { generateWallet, signMessage, wallet } = useWallet();
  const { setAuthToken } = useAuthToken();
  const storeOnboardingState = useStoreOnboardingState();
  const advance = useAdvance();
  const [failure, setFailure] = useState<unknown>();

  const createKey = async (isOpen: () => boolean) => {
    let response: StateResponse | undefined;
    await generateWallet({
      onGenerated: async generated => {
        response = await fetchOnboardingStateAndAuthToken(apiClient, generated.wallet);
        // An abandoned attempt must not overwrite a later key.
        if (!isOpen()) throw new Error('The creation of the account was left');
      },
    });
    return response;
  };

  const begin = async (isOpen: () => boolean) => {
    // An existing key belongs to an unfinished sign-up, which is resumed.
    const response = wallet
      ? await fetchOnboardingStateAndAuthToken(apiClient, { signMessage })
      : await createKey(isOpen);
    if (!response || !isOpen()) return;
    // Store these last, so that they aren't left behind if storing the key fails.
    void setAuthToken({ authToken: response.result.token });
    storeOnboardingState(response);
    advance('OnboardingBackUpMnemonic', response, 'replace');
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
    const timer = setTimeout(() => runOnce(() => isOpen), spinnerDelay);
    return () => {
      isOpen = false;
      clearTimeout(timer);
    };
  }, [failure]);

  return { failure, retry: async () => setFailure(undefined) };
};
