import { useEffect, useEffectEvent } from 'react';
import { isHandledFetchError, isRefusal } from '@/api/client/apiErrors';
import { VellomireApiClient } from '@/api/client/VellomireApiClient';
import { useVellomireApiClient } from '@/api/client/VellomireApiClientProvider';
import type { AuthToken } from '@/api/records/OnboardingState';
import { secureRecord } from '@/cryptography/software/secureRecord';
import { trackError } from '@/errors/trackError';
import { formerDevicesStorageKey } from '@/storage/keys';
import { useOnForeground } from '@/utilities/hooks';
import { withTimeout } from '@/utilities/withTimeout';
import { useConnectionStatus } from './ConnectionStatus';
import { useWallet } from './Wallet';

/** A push registration of an account that signs out, and the auth token without which nobody can remove it. */
type FormerDevice = AuthToken & { address: string; deviceId: string; deviceToken?: string };

const removalTimeout = 5000;
const record = secureRecord<FormerDevice[]>(formerDevicesStorageKey, []);

const forget = ({ secret }: AuthToken) =>
  record.edit(devices => devices.filter(device => device.secret !== secret));

/**
 * Removes the registration during a sign-out. If that fails, for example offline, its auth token is kept until
 * `useRemoveFormerDevices` has removed the registration, and is then deleted. The key and the phrase never are.
 */
export const removeAtSignOut = async (device: FormerDevice, remove: () => Promise<unknown>) => {
  // Stored first: the app may be closed before the response arrives.
  await record.edit(devices => [...devices, device]).catch(trackError);
  await withTimeout(removalTimeout, remove());
  await forget(device);
};

export const isStillNeeded = ({ secret }: AuthToken) =>
  record.read().then(
    devices => devices.some(device => device.secret === secret),
    () => false,
  );

/**
 * The backend will never accept it: the token has expired, or there is nothing to remove. A proxy, which lists no
 * errors, may have refused it instead.
 */
const isHopeless = (error: unknown) =>
  isHandledFetchError(error) && (isRefusal(error) || error.status === 401);

/** Tells the backend, as soon as it can be reached, what it didn't hear at a sign-out. */
export const useRemoveFormerDevices = (authToken: AuthToken | undefined) => {
  const { apiClient } = useVellomireApiClient();
  const { getAddress } = useWallet();
  const { isDeviceConnected } = useConnectionStatus();

  const remove = async ({ secret, address, ...device }: FormerDevice) => {
    // Separate, because the main client's requests are aborted when the account changes.
    const client = new VellomireApiClient(apiClient.options);
    const options = { headers: { Authorization: `Bearer ${secret}` } };
    try {
      // The account may have signed in again, and registered this device anew.
      if (address !== getAddress()) await client.unregisterDevice(device, options);
      await client.deleteAuthToken(options);
    } catch (error) {
      if (!isHopeless(error)) return;
    }
    await forget({ secret });
  };

  const removeAll = async () => {
    const devices = await record.read();
    await Promise.all(devices.filter(({ secret }) => secret !== authToken?.secret).map(remove));
  };
  const start = () => void removeAll().catch(trackError);
  const startOnceConnected = useEffectEvent(start);
  useEffect(() => {
    if (isDeviceConnected) startOnceConnected();
  }, [isDeviceConnected]);
  useOnForeground(start);
};
