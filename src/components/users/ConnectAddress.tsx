/*
 * Offers two ways to verify an address: open the verification page right away, or have a link sent
 * by e-mail. Each button runs its own async action, which does its work first and calls the
 * parent's callback last, so the parent moves on only after the work has succeeded. The two busy
 * states are separate.
 */
import { StyleSheet, View } from 'react-native';
import { useSendConnectAddressLinkEmail } from '@/api/users/verifications';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { EditorPage } from '@/components/fields/EditorPage';
import { ConnectAddressIllustration } from '@/components/onboarding/illustrations';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { openAddress } from '@/platform/openAddress';
import { useComposeVerificationUrl } from './useComposeVerificationUrl';

type ConnectAddressProps = {
  onConnectPressAfterNavigate: () => unknown;
  /** Called once the e-mail with the link has been requested. */
  onSkipPress: () => unknown;
  /** Keeps a spinner on "Connect" from the press on. */
  loadingStateAfterConnectClick?: boolean;
  skipButtonTextOverride?: string;
};

/** Sends the user to the page that verifies an address, now or by e-mail. */
export const ConnectAddress = ({
  onConnectPressAfterNavigate,
  onSkipPress,
  loadingStateAfterConnectClick = false,
  skipButtonTextOverride,
}: ConnectAddressProps) => {
  const composeVerificationUrl = useComposeVerificationUrl();
  const sendLinkEmail = useSendConnectAddressLinkEmail();
  // The address is composed on each press, then opened, and only then is the parent told. If
  // composing or opening throws, onConnectPressAfterNavigate is not called and the user stays on
  // this page.
  const connect = useAsyncAction(
    async () => {
      await openAddress(await composeVerificationUrl());
      await onConnectPressAfterNavigate();
    },
    { staysBusyIf: () => loadingStateAfterConnectClick },
  );
  // A failed request for the e-mail keeps onSkipPress from running, so the user isn't sent on
  // without the link.
  const skip = useAsyncAction(async () => {
    await sendLinkEmail();
    await onSkipPress();
  });
  // "Connect" shows a spinner only if loadingStateAfterConnectClick is set, even though the action
  // is busy either way; the skip button shows one whenever its request runs. An empty
  // skipButtonTextOverride falls back to "Skip for now", like a missing one.
  return (
    <EditorPage>
      <View style={styles.intro}>
        <ConnectAddressIllustration />
        <Text2 size="lg" weight="semibold" align="center">
          Connect an Ethereum or Solana account to your Vellomire profile.
        </Text2>
        <Text2 color="muted" align="center">
          No onchain transaction needed.
        </Text2>
      </View>
      <ButtonV2
        title="Connect"
        loading={loadingStateAfterConnectClick && connect.isBusy}
        onPress={connect.run}
      />
      <ButtonV2
        title={skipButtonTextOverride || 'Skip for now'}
        variant="secondary"
        loading={skip.isBusy}
        onPress={skip.run}
      />
    </EditorPage>
  );
};

const styles = StyleSheet.create({
  intro: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: sizes.s3 },
});
