/*
 * Builds the API client's provider from the wallet, user, device, version and connection state
 * found above it. The auth error boundary is outermost, so a token error replaces the client's
 * whole subtree, while the wallet stays mounted for signing out. The component that aborts
 * requests sits inside the provider because it reads the client from it.
 */
import { type PropsWithChildren, useLayoutEffect } from 'react';
import { useConnectionStatus } from '@/account/ConnectionStatus';
import { useCurrentUser } from '@/account/signedIn';
import { useVersion } from '@/account/Version';
import { useWallet } from '@/account/Wallet';
import { useVellomireApiClient, VellomireApiClientProvider } from '@/api/client/VellomireApiClientProvider';
import { productAnalytics } from '@/platform/productAnalytics';
import { serverConfiguration } from '@/settings';
import { useDevice } from '@/state/Device';
import { useTimeoutHistory } from '@/state/TimeoutHistory';
import { ApiTokenAuthErrorBoundary } from './ApiTokenAuthErrorBoundary';

/** A late response would put the previous account's data into the next account's cache. */
const AbortRequestsOfFormerAccount = () => {
  const { apiClient } = useVellomireApiClient();
  const { address } = useWallet();
  useLayoutEffect(() => {
    // The cleanup belongs to the address it was set up for. Going from 0x1 to 0x2 or to no address
    // aborts, while a first sign-in from no address has no cleanup to run. A layout effect does
    // this during the commit, before passive effects of the new account can send requests.
    if (address) return () => apiClient.abortAll();
  }, [apiClient, address]);
  return null;
};

/** Provides the app's API client, configured with device and user metadata. */
export const MobileVellomireApiClientProvider = ({ children }: PropsWithChildren) => {
  const { address, signMessage } = useWallet();
  // This is paired with the address below: without an address, no zun is sent, even if a user is
  // still returned here.
  const user = useCurrentUser();
  const { device } = useDevice();
  const { nativeApplicationVersion, nativeBuildVersion } = useVersion();
  const { addTimeout } = useTimeoutHistory();
  const { checkConnection } = useConnectionStatus();

  return (
    <ApiTokenAuthErrorBoundary>
      <VellomireApiClientProvider
        baseUrl={serverConfiguration.baseApiUrl}
        wsUrl={serverConfiguration.wsUrl}
        meta={{
          address,
          zun: address && user?.zun,
          deviceId: device.deviceId || undefined,
          deviceModel: device.deviceModel || undefined,
          deviceOs: device.deviceOs || undefined,
          nativeApplicationVersion: nativeApplicationVersion || undefined,
          nativeBuildVersion: nativeBuildVersion || undefined,
        }}
        onTimeout={report => addTimeout({ ...report, timedOutAt: Date.now() })}
        signMessage={signMessage}
        getAmplitudeDeviceId={productAnalytics.getDeviceId}
        getAmplitudeSessionId={() => productAnalytics.getSessionId()?.toString()}
        timeoutRetryDecayFactor={0.3}
        checkOffline={async () => (await checkConnection()) === 'OFFLINE'}
      >
        <AbortRequestsOfFormerAccount />
        {children}
      </VellomireApiClientProvider>
    </ApiTokenAuthErrorBoundary>
  );
};
