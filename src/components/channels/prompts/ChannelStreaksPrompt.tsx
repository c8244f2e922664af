/*
 * Walks a user through starting a channel streak in one sheet with three views: an introduction, a
 * channel picker and a success screen. Two pieces of state in the content component decide which
 * view shows, and they move forward only: the introduction sets the picking flag, and the picker
 * hands over the channel once the server call has succeeded. The introduction can instead opt the
 * user out of streaks, and the success view leaves for the channel or the composer. Most steps
 * send an analytics event before they act.
 */
import { Suspense, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useStartChannelStreak } from '@/api/channels/channelStreaks';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { useSetUserPreferences } from '@/api/settings/userPreferences';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { useHaptics } from '@/components/buttons/useHaptics';
import { NFT_IMAGE_UNAVAILABLE_SOURCE } from '@/components/images/imageAddresses';
import { GlobalPrompt } from '@/components/prompts/GlobalPrompt';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { askToConfirm } from '@/platform/askToConfirm';
import { createQuibParamsWithIntent } from '@/routing/routeParameters';
import { usePush } from '@/routing/useNavigationMethods';
import { startChannelStreakPromptKey } from '@/storage/promptKeys';
import { useOnMount } from '@/utilities/hooks';
import { StreakChannel, StreakChannelPicker } from './StreakChannelPicker';
import { StreakDrawing } from './StreakDrawing';
import { closeDuration, useCloseThen } from './useCloseThen';

/** The composer is a modal; it opens a moment after the sheet has gone. */
const composerDelay = 350;

const Title = ({ text }: { text: string }) => (
  <Text2 size="xl" weight="semibold" accessibilityRole="header">
    {text}
  </Text2>
);

/**
 * Offers two ways on: onStart moves to the picker within the same sheet, while opting out closes
 * it.
 */
const Intro = ({ onStart }: { onStart: () => void }) => {
  const { trackEvent } = useAnalytics();
  const { close } = useSheet();
  const setUserPreferences = useSetUserPreferences();
  const showFailure = useFailureToast();

  const start = () => {
    trackEvent(SharedAmpEvent.PressLetsGoChannelStreaksPrompt);
    onStart();
  };
  const optOut = async () => {
    // Sent before the confirmation, so it also counts users who then decide against opting out.
    trackEvent(SharedAmpEvent.PressNotInterestedChannelStreakPrompt);
    const isSure = await askToConfirm({
      title: 'Are you sure you want to opt-out?',
      message: 'Opting out will remove the streak indicator from your profile and stop streak notifications.',
      confirm: 'Yes, opt-out',
    });
    // A refusal leaves the introduction open, with nothing saved.
    if (!isSure) return;
    // Not awaited, so the sheet closes at once. A failed write is still shown, as a toast that
    // does not depend on the sheet.
    setUserPreferences({ preferences: { optOutChannelStreaks: true } }).catch(showFailure);
    close();
  };
  return (
    <>
      <Title text="Showcase your favorite channel" />
      <View style={styles.picture}>
        <StreakDrawing daysDone={4} />
      </View>
      <View style={styles.steps}>
        <Text2 weight="semibold">Here's how it works:</Text2>
        <Text2 color="muted">1. Pick a channel for your streak</Text2>
        <Text2 color="muted">2. Quib or reply daily to keep your streak alive</Text2>
        <Text2 color="muted">3. Miss a day and it resets to 0</Text2>
      </View>
      <View style={styles.buttons}>
        <ButtonV2 title="I'm not interested" variant="faint-text" xPadding="sm" onPress={optOut} />
        <ButtonV2 title="Let's go" width="flex1" onPress={start} />
      </View>
    </>
  );
};

/**
 * Copies just the fields the streak needs and fills the optional ones. The defaults apply to
 * undefined, not to null: a channel without followerCount gets 0, one without imageUrl the
 * placeholder picture.
 */
const toStreakChannel = ({
  key,
  name,
  description = '',
  followerCount = 0,
  imageUrl = NFT_IMAGE_UNAVAILABLE_SOURCE.uri,
}: ChannelRecord) => ({ key, name, description, followerCount, imageUrl });

const Picker = ({ onStarted }: { onStarted: (channel: ChannelRecord) => void }) => {
  const { zun } = useCurrentUser_UNSAFE();
  const { trackEvent } = useAnalytics();
  const { triggerImpactAsync } = useHaptics();
  const startChannelStreak = useStartChannelStreak();
  const toast = useRootToast();
  // The busy flag spans the whole action below, up to the server's answer, and dims the list
  // meanwhile.
  const { run: select, isBusy } = useAsyncAction(
    async (selection: { channel: ChannelRecord }) => {
      // This trimmed copy is used from here on: for the event, for the request and for the success
      // view.
      const channel = toStreakChannel(selection.channel);
      // Not awaited, so the haptic feedback does not hold up the request.
      void triggerImpactAsync();
      trackEvent(SharedAmpEvent.PressSelectChannelChannelStreakPrompt, { channelKey: channel.key });
      await startChannelStreak({ zun, channel });
      // Reached only if the request succeeded. After a failure the picker stays, so the user can
      // choose again.
      onStarted(channel);
    },
    {
      // Reports the error as well as showing it; the toast is placed at the top, away from the
      // sheet.
      onError: error => {
        trackError(error);
        toast.show('Failed, try again.', { type: 'danger', placement: 'top' });
      },
    },
  );
  // The Suspense boundary encloses the list alone, so the title and the one-streak notice stay
  // visible if the list suspends.
  return (
    <>
      <Title text="Pick a channel" />
      <Text2 color="muted">
        You can only have 1 streak at a time. You cannot change the channel until the streak ends.
      </Text2>
      <Suspense fallback={<LoadingIndicator style={styles.loading} />}>
        <View aria-busy={isBusy} style={isBusy && styles.busy}>
          <StreakChannelPicker onChannelSelect={select} />
        </View>
      </Suspense>
    </>
  );
};

const Success = ({ channel }: { channel: ChannelRecord }) => {
  const { colors } = useTheme();
  const { trackEvent } = useAnalytics();
  const closeThen = useCloseThen();
  const push = usePush();
  // Taken out once, as the text and both ways out use it.
  const channelKey = channel.key;

  // Navigation is handed to closeThen as a callback, so that it follows the closing of the sheet.
  // No delay is given here, unlike in compose, which passes composerDelay.
  const goToChannel = () => {
    trackEvent(SharedAmpEvent.PressGoToChannelChannelStreakPrompt);
    closeThen(() => push('Channel', { channelKey }));
  };
  const compose = () => {
    trackEvent(SharedAmpEvent.PressQuibNowChannelStreakPrompt);
    closeThen(() => push('CreateQuib', createQuibParamsWithIntent({ channelKey })), composerDelay);
  };
  return (
    <>
      <Title text="You're all set!" />
      <Text2 color="muted">Quib in /{channelKey} to get started.</Text2>
      <View style={styles.picture}>
        <StreakDrawing daysDone={0} />
        <View style={[styles.pill, { backgroundColor: colors.bgMuted }]}>
          <StreakChannel channel={channel} diameter={18} />
        </View>
      </View>
      <View style={styles.buttons}>
        <ButtonV2 title="Go to channel" variant="tertiary" width="flex1" onPress={goToChannel} />
        <ButtonV2 title="Quib now" width="flex1" onPress={compose} />
      </View>
    </>
  );
};

const ChannelStreaksPromptContent = () => {
  const { trackEvent } = useAnalytics();
  // Stays true after a channel has been picked; the check order in view makes that harmless.
  const [isPicking, setIsPicking] = useState(false);
  // Undefined until a streak has been started; the channel then both selects the success view and
  // supplies its content.
  const [started, setStarted] = useState<ChannelRecord>();
  useOnMount(() => trackEvent(SharedAmpEvent.ShowStartChannelStreaksPrompt, {}));

  // The started channel is checked first because isPicking is still true at that point; the other
  // way round, the picker would never give way to the success view.
  const view = () => {
    if (started) return <Success channel={started} />;
    return isPicking ? <Picker onStarted={setStarted} /> : <Intro onStart={() => setIsPicking(true)} />;
  };
  return <BottomSheetContentContainer style={styles.content}>{view()}</BottomSheetContentContainer>;
};

/**
 * The animation takes its duration from the module that also provides useCloseThen, so the sheet's
 * timing is set in one place.
 */
export const ChannelStreaksPrompt = () => (
  <GlobalPrompt
    storageKey={startChannelStreakPromptKey}
    withExtraShadow
    animationConfigs={{ duration: closeDuration }}
  >
    <ChannelStreaksPromptContent />
  </GlobalPrompt>
);

const styles = StyleSheet.create({
  content: { gap: sizes.s3 },
  picture: { alignItems: 'center', gap: sizes.s4, paddingVertical: sizes.s2 },
  steps: { gap: sizes.s1 },
  buttons: { flexDirection: 'row', gap: sizes.s3, marginTop: sizes.s2 },
  loading: { height: sizes.s42 },
  busy: { opacity: 0.5 },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s2,
    paddingHorizontal: sizes.s3,
    paddingVertical: sizes.s2,
    borderRadius: 20,
  },
});
