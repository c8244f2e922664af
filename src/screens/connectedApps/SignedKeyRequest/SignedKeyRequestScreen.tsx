import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useSignedKeyRequest } from '@/api/connectedApps/signedKeyRequests';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { useOnFocus } from '@/routing/useOnFocus';
import { usePrefetchKeyPrices } from '../common/useKeyPayment';
import {
  BroadcastingSignedKeyRequest,
  ConnectAppCompleted,
  ConnectAppFailed,
  SignedKeyRequestCompleted,
} from './outcomes';
import { RequestView } from './RequestView';
import { useConnectApp } from './useConnectApp';

const SignedKeyRequest = ({ token, redirectUrl }: { token: string; redirectUrl?: string }) => {
  usePrefetchKeyPrices('create-onchain-signer');
  const request = useSignedKeyRequest({ token }).data.result.signedKeyRequest;
  const { payment, failure } = useConnectApp(token, request);
  const { trackEvent } = useAnalytics();
  const { state, signerUser, requestZun } = request;
  useOnFocus(() => trackEvent(MobileAmpEvent.RequestConnectApp, { appZun: requestZun }));

  if (state === 'approved') return <BroadcastingSignedKeyRequest token={token} />;
  if (state === 'completed') {
    return signerUser ? (
      <ConnectAppCompleted app={signerUser} redirectUrl={redirectUrl} />
    ) : (
      <SignedKeyRequestCompleted redirectUrl={redirectUrl} />
    );
  }
  if (failure || state === 'failed') return <ConnectAppFailed failure={failure} />;
  return <RequestView request={request} payment={payment} />;
};

// A second link replaces this route's params. Keyed, so that a payment under way can't approve that other request.
const SignedKeyRequestScreenContent = ({ route: { params } }: ScreenProps<'SignedKeyRequest'>) => (
  <SignedKeyRequest key={params.token} token={params.token} redirectUrl={params.redirectUrl} />
);

export const SignedKeyRequestScreen = buildScreen(
  { name: 'SignedKeyRequest' },
  SignedKeyRequestScreenContent,
);
