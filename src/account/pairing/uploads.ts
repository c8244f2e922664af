/*
 * Sends a secret to the peer of a pairing: either this device's recovery phrase or a newly issued
 * auth token. Both uploads check that they have their secret, then share one path that encrypts it
 * for the channel and posts the result.
 */
import { useVellomireApiClient } from '@/api/client/VellomireApiClientProvider';
import { useUpdateSyncChannel } from '@/api/devices/syncChannel';
import { fetchOnboardingStateAndAuthToken, useStoreOnboardingState } from '@/api/onboarding/onboardingState';
import { getKeyTransport } from '@/cryptography/keyTransports';
import { useVellomireCryptographyKeyStore } from '@/cryptography/stores';
import { useWallet } from '../Wallet';

type OfChannel = { channelId: string };

const useUpload = () => {
  const { keyStore } = useVellomireCryptographyKeyStore();
  const updateSyncChannel = useUpdateSyncChannel();
  return async (channelId: string, plaintext: string) => {
    const transport = await getKeyTransport({ keyStore });
    await updateSyncChannel(await transport.encryptString(channelId, plaintext));
  };
};

export const useUploadMnemonic = () => {
  const { mnemonic } = useWallet();
  const upload = useUpload();
  return async ({ channelId }: OfChannel) => {
    // Checked on the call rather than in the hook, so a component can render without a phrase.
    if (!mnemonic) throw new Error('This device has no recovery phrase');
    await upload(channelId, mnemonic);
  };
};

/** Sends a new auth token. It is meant only for the peer, so this device keeps its own. */
export const useUploadAuthToken = () => {
  const { apiClient } = useVellomireApiClient();
  const { signMessage } = useWallet();
  const storeOnboardingState = useStoreOnboardingState();
  const upload = useUpload();
  return async ({ channelId }: OfChannel) => {
    const response = await fetchOnboardingStateAndAuthToken(apiClient, { signMessage });
    // Handed over before the token is checked, so the new state isn't lost when the upload then
    // fails.
    storeOnboardingState(response);
    const { token } = response.result;
    if (!token?.secret) throw new Error('The response holds no auth token');
    // The peer gets the whole token record as JSON, not just its secret.
    await upload(channelId, JSON.stringify(token));
  };
};
