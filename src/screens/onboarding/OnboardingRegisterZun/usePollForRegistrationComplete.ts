/*
 * Runs one check after another, with a pause in between, until a check returns a response or the
 * wallet's address differs from the one at the start. A successful fetch for an unchanged address
 * stores its token and state even while the registration is incomplete, so progress is kept before
 * the poll ends.
 */
import { useAuthToken } from '@/account/AuthToken';
import { useWallet } from '@/account/Wallet';
import { useVellomireApiClient } from '@/api/client/VellomireApiClientProvider';
import {
  fetchOnboardingStateAndAuthToken,
  type OnboardingStateResponse,
  useStoreOnboardingState,
} from '@/api/onboarding/onboardingState';
import { logInDevOnly } from '@/errors/devLog';
import { OnboardingRefreshOnboardingStateError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { sleep } from '@/utilities/scheduling';

const pause = 3000;

type Registration = { email?: string; zun?: number };

/**
 * Polls until the account has its zun and the app's signer key. The poll is tied to the custody key, not to a
 * screen: it resolves to undefined if the key changes.
 */
export const usePollForRegistrationComplete = () => {
  const { apiClient } = useVellomireApiClient();
  const { getAddress, signMessage } = useWallet();
  const { setAuthToken } = useAuthToken();
  const storeOnboardingState = useStoreOnboardingState();

  const check = async (address: string | undefined): Promise<OnboardingStateResponse | undefined> => {
    const response = await fetchOnboardingStateAndAuthToken(apiClient, { signMessage });
    // The key may have changed while the request ran. The token and state then belong to the
    // previous account and must not be stored for the new one.
    if (getAddress() !== address) return undefined;
    const { state, token } = response.result;
    void setAuthToken({ authToken: token });
    storeOnboardingState(response);
    logInDevOnly(state);
    // A zun without the signer key, or the reverse, keeps the poll going.
    return state.hasZun && state.hasDelegatedSigner ? response : undefined;
  };

  return async ({ email, zun }: Registration) => {
    const report = (error: unknown): undefined => {
      trackError(new OnboardingRefreshOnboardingStateError({ email, zun, error, step: 'register_zun' }));
    };
    const address = getAddress();
    while (getAddress() === address) {
      // The report callback returns undefined, so a failed check is tracked and then treated like
      // an incomplete one: pause and try again.
      const response = await check(address).catch(report);
      if (response) return response;
      await sleep(pause);
    }
    return undefined;
  };
};
