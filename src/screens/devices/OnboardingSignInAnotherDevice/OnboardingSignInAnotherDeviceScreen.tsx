/*
 * Asks the user of this device whether to sign in another one, and hands over the secret on a yes.
 * The route's parameters are checked first, then whether this device has what the other needs, and
 * only then does SendingSide mount and start the key agreement. The agreement's status picks
 * between a loading view, a failure with a retry, and the question. The swipe that starts the
 * hand-off stays disabled until both sides have agreed on a key.
 */
import { StyleSheet, View } from 'react-native';
import { useSyncChannel } from '@/account/SyncChannel';
import { useIsSignedIn } from '@/account/signedIn';
import { useWallet } from '@/account/Wallet';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { SwipeToConfirm } from '@/components/buttons/SwipeToConfirm';
import { Ionicons } from '@/components/glyphs/glyphSets';
import { Well } from '@/components/layout/Well';
import { pageStyles } from '@/components/onboarding/pageStyles';
import { StepPage } from '@/components/onboarding/StepPage';
import { useOnboardingScreen } from '@/components/onboarding/useOnboardingScreen';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePop } from '@/routing/useNavigationMethods';
import { useOnMount } from '@/utilities/hooks';
import {
  connectionTrouble,
  MissingChannelNotice,
  missingPhrase,
  PairingFailure,
  PairingNotice,
  syncFailure,
} from '../PairingNotice';
import { type PairingRequest, useHandOff, useKeyAgreement } from './useSendingSide';

/**
 * The text doubles as the React key in the list, so no two entries may share it.
 */
const rights = [
  { icon: 'chatbubble-outline', text: 'Quib as you' },
  { icon: 'eye-outline', text: 'Read your messages' },
  { icon: 'at-outline', text: 'Transfer your username' },
];

/**
 * Can be on screen before the key is agreed, with isAgreed false. The user can then read the
 * question and refuse, but not confirm.
 */
const Confirmation = ({ request, isAgreed }: { request: PairingRequest; isAgreed: boolean }) => {
  const { colors } = useTheme();
  const { trackEvent } = useAnalytics();
  const handOff = useHandOff(request);
  const pop = usePop();

  // Refusing uploads nothing: it records the event and closes the screen.
  const refuse = () => {
    trackEvent(AmpEvent.AuthClickNoThisNotMe);
    pop();
  };

  // The danger text depends on the type: 'web' hides it, while 'mobile' shows it because the
  // hand-off then uploads the recovery phrase. Both buttons are disabled while the hand-off is
  // busy, so the user can't refuse or confirm again in the middle of an upload.
  return (
    <StepPage>
      <View style={styles.question}>
        <Text2 size="xl" weight="bold" accessibilityRole="header">
          Did you login from a new device?
        </Text2>
        <Text2 color="muted">Swipe yes to let the device:</Text2>
      </View>
      {rights.map(({ icon, text }) => (
        <View key={text} style={styles.right}>
          <Ionicons name={icon} size={22} color={colors.textMuted} />
          <Text2>{text}</Text2>
        </View>
      ))}
      {request.type !== 'web' && (
        <Well style={styles.warning}>
          <Text2 weight="semibold" color="danger">
            It also gets your recovery phrase, and with it your whole account.
          </Text2>
          <Text2>Say yes only if you are signing in there yourself.</Text2>
        </Well>
      )}
      <View style={pageStyles.bottom}>
        <SwipeToConfirm
          title="Yes, this was me"
          disabled={!isAgreed || handOff.isBusy}
          onConfirmed={handOff.run}
        />
        <ButtonV2
          title="No, this was not me"
          variant="faint-text"
          disabled={handOff.isBusy}
          onPress={refuse}
        />
      </View>
    </StepPage>
  );
};

/**
 * Two of the four statuses return early and the other two reach the question: 'agreed' with the
 * swipe enabled, 'retrying' with it disabled. After a retry the user therefore sees the question
 * at once instead of the full-screen loader.
 */
const SendingSide = (request: PairingRequest) => {
  const { status, isReachable, retry } = useKeyAgreement(request);
  // The loader has no message until an attempt reports that the service can't be reached, and
  // loses it again once an attempt reports success.
  if (status === 'connecting')
    return <FullScreenLoadingIndicator message={isReachable ? undefined : connectionTrouble} />;
  if (status === 'failed') return <PairingFailure text={syncFailure} onRetry={retry} />;
  return <Confirmation request={request} isAgreed={status === 'agreed'} />;
};

/** Why this device can't sign the other one in. */
const useObstacle = ({ type }: PairingRequest) => {
  const isSignedIn = useIsSignedIn();
  const { mnemonic } = useWallet();
  // Tested before the phrase, so a signed-out device is told to sign in and not that its phrase is
  // missing.
  if (!isSignedIn)
    return 'You need to sign in with this device before you can use it to authenticate another device.';
  // A web sign-in is sent an auth token, so it works without the phrase. With no mnemonic, 'web'
  // gives undefined and 'mobile' gives the missing-phrase text.
  return type !== 'web' && !mnemonic ? missingPhrase : undefined;
};

/**
 * Expects parameters that have already been checked. Its parent keys it by channelId, so scanning
 * a code for another channel mounts it afresh and the work done on mount runs again for the new
 * id.
 */
const OnboardingSignInAnotherDeviceScreenWithSyncChannel = (request: PairingRequest) => {
  useOnboardingScreen({ title: 'Sign in another device', noBackWarning: true });
  const { setChannelId } = useSyncChannel();
  useOnMount(() => setChannelId('authAsSender', request.channelId));
  const obstacle = useObstacle(request);
  const pop = usePop();

  // A device without anything to send stays off the channel: the new one would take it for its peer and wait for ever.
  return !obstacle ? (
    <SendingSide {...request} />
  ) : (
    <PairingNotice text={obstacle}>
      <ButtonV2 title="Go back" onPress={() => pop()} />
    </PairingNotice>
  );
};

/** Without the new device's key, whoever runs the relay could answer in its place. */
const SignInAnotherDevice = ({
  route: {
    params: { channelId, peerPublicKey, type },
  },
}: ScreenProps<'OnboardingSignInAnotherDevice'>) =>
  channelId && peerPublicKey ? (
    <OnboardingSignInAnotherDeviceScreenWithSyncChannel
      key={channelId}
      {...{ channelId, peerPublicKey, type }}
    />
  ) : (
    <MissingChannelNotice />
  );

/**
 * SignInAnotherDevice is the outermost body, so the parameter check comes before any hook that
 * needs a channel.
 */
export const OnboardingSignInAnotherDeviceScreen = buildScreen(
  { name: 'OnboardingSignInAnotherDevice', insetBottom: true },
  SignInAnotherDevice,
);

const styles = StyleSheet.create({
  question: { gap: sizes.s2, paddingTop: sizes.s6, paddingBottom: sizes.s1 },
  warning: { gap: sizes.s1 },
  right: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3 },
});
