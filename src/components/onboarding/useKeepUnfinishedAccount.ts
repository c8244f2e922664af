import type { CustodyKey } from '@/account/custodyKey';
import { useWallet } from '@/account/Wallet';
import type { VellomireApiClient } from '@/api/client/VellomireApiClient';
import { useVellomireApiClient } from '@/api/client/VellomireApiClientProvider';
import { fetchOnboardingStateAndAuthToken } from '@/api/onboarding/onboardingState';
import { paidRegistrationKey, unsavedAccountKey } from '@/storage/keys';
import { storage } from '@/storage/syncStorage';
import { offerStoredPhrase } from './storedPhrase';

const hasBegun = ({ address }: CustodyKey) =>
  storage.getString(unsavedAccountKey) === address || !!storage.getBoolean(paidRegistrationKey(address));

/**
 * Asks the backend, because the cached state is outdated if another tab has gone on with the sign-up or a response was
 * lost. The backend in turn doesn't know of a registration before it is complete.
 */
const mayHaveAccount = async (apiClient: VellomireApiClient, custodyKey: CustodyKey) => {
  if (hasBegun(custodyKey)) return true;
  try {
    const { state } = (await fetchOnboardingStateAndAuthToken(apiClient, custodyKey)).result;
    // Another tab may have sent the registration meanwhile.
    return state.hasZun || hasBegun(custodyKey);
  } catch {
    return true;
  }
};

/**
 * Call before replacing this device's key: an unfinished sign-up may already be registered or paid for, and
 * the user has never seen its phrase. Returns false if the key must not be replaced.
 */
export const useKeepUnfinishedAccount = () => {
  const { allowReplacement, finishSignOut, getCurrent } = useWallet();
  const { apiClient } = useVellomireApiClient();
  return async (newAddress?: string) => {
    await finishSignOut();
    const custodyKey = getCurrent();
    if (!custodyKey || custodyKey.address === newAddress) return true;
    if (!(await mayHaveAccount(apiClient, custodyKey))) return true;
    if (!(await offerStoredPhrase('previousAccount'))) return false;
    allowReplacement();
    return true;
  };
};
