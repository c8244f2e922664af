import { useState } from 'react';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { namesOwnSite } from '@/api/connectedApps/ownSite';
import {
  fetchSignatureParams,
  MissingSignInError,
  parseSignInUri,
  RelayError,
  type SignatureParams,
} from '@/api/connectedApps/signInRelay';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { usePop } from '@/routing/useNavigationMethods';
import { useOnMount } from '@/utilities/hooks';
import { ButtonRow } from '../common/Page';
import { StatusView } from '../common/StatusView';
import { CancelButton, SignIn } from './SignIn';

const Refusal = ({ title, text }: { title: string; text?: string }) => {
  const pop = usePop();
  return (
    <StatusView title={title} footer={<ButtonV2 title="Return to Brimlark" onPress={() => pop()} />}>
      {text}
    </StatusView>
  );
};

const RelayUnavailable = ({ reason, retry }: { reason?: string; retry: () => unknown }) => (
  <StatusView
    title="Sign in with Vellomire is unavailable."
    footer={
      <ButtonRow>
        <CancelButton />
        <ButtonV2 title="Try again" width="flex1" onPress={retry} />
      </ButtonRow>
    }
  >
    {reason}
  </StatusView>
);

const Channel = ({ channelToken }: { channelToken: string }) => {
  const { trackEvent } = useAnalytics();
  const [signatureParams, setSignatureParams] = useState<SignatureParams>();
  const load = useAsyncAction(async () => setSignatureParams(await fetchSignatureParams(channelToken)), {
    onError: error => {
      trackError(error);
      trackEvent(MobileAmpEvent.SignInWithVellomireFailed, {
        step: 'get-signature-params',
        ...(error instanceof RelayError && { error: error.message }),
      });
    },
  });
  useOnMount(() => void load.run());

  if (signatureParams && namesOwnSite(signatureParams))
    return <Refusal title="Sign-in refused" text="The request claims to come from Vellomire itself." />;
  if (signatureParams) return <SignIn channelToken={channelToken} signatureParams={signatureParams} />;
  if (load.error) {
    const isMissing = load.error instanceof MissingSignInError;
    return (
      <RelayUnavailable reason={isMissing ? "This request doesn't exist." : undefined} retry={load.run} />
    );
  }
  return <FullScreenLoadingIndicator debugName="SignInWithVellomire" />;
};

const SignInWithVellomireScreenContent = ({ route }: ScreenProps<'SignInWithVellomire'>) => {
  const channelToken = parseSignInUri(route.params.signInUri)?.channelToken;
  return channelToken ? (
    <Channel key={channelToken} channelToken={channelToken} />
  ) : (
    <Refusal title="Malformed sign in URI" />
  );
};

export const SignInWithVellomireScreen = buildScreen(
  { name: 'SignInWithVellomire' },
  SignInWithVellomireScreenContent,
);
