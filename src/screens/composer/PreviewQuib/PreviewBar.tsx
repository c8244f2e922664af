/*
 * Offers "Undo" and "Quib now" under a preview, and publishes by itself when the countdown runs
 * out. The countdown and the button call the same publish function. Both buttons stop the
 * countdown first, so a press can't be followed by an automatic publish. While publishing, both
 * are disabled and a spinner replaces the progress ring.
 */
import { useIsFocused, useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { Button } from '@/components/buttons/Button';
import { CircleProgressIndicator } from '@/components/glyphs/CircleProgressIndicator';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useInterval } from '@/utilities/hooks';
import { usePublish } from './usePublish';
import type { Preview } from './usePublishSteps';

/**
 * Milliseconds, used up in steps of the tick below: 20,000 / 100 makes 200 steps. Steps are
 * counted instead of reading a clock, so delayed ticks lengthen the wait.
 */
const countdown = 20_000;
const tick = 100;

/** Counts down while the screen is in front; once stopped, it never restarts. */
const useCountdown = (onExpire: () => void) => {
  const isFocused = useIsFocused();
  const [remaining, setRemaining] = useState(countdown);
  const [isStopped, setIsStopped] = useState(false);
  // Setting state during render makes React render again before it runs effects, so a screen that
  // has lost focus can't expire in between. Coming back doesn't reset the flag.
  if (!isFocused && !isStopped) setIsStopped(true);
  // Stopping also rules out expiry, even if the last tick lands at the same moment.
  const hasExpired = remaining <= 0 && !isStopped;
  const advance = () => setRemaining(time => time - tick);
  const isRunning = !isStopped && !hasExpired;
  useInterval(isRunning ? advance : undefined, tick);

  // Calls the latest callback without making it a dependency. The effect therefore runs when
  // expiry flips to true, not on each render, and a failed automatic publish is not repeated by
  // the timer.
  const expire = useEffectEvent(onExpire);
  useEffect(() => {
    if (hasExpired) expire();
  }, [hasExpired]);
  // Progress goes from 0 to 1: with 15,000 remaining it is 1 - 0.75 = 0.25.
  return { isRunning, progress: 1 - remaining / countdown, stop: () => setIsStopped(true) };
};

export const PreviewBar = ({ preview }: { preview: Preview }) => {
  const { colors, atoms } = useTheme();
  const { trackEvent } = useAnalytics();
  // Not debounced: "Undo" has to work right after the preview has opened.
  const navigation = useNavigation();
  const { publish, isPublishing } = usePublish(preview);
  const { isRunning, progress, stop } = useCountdown(() => {
    trackEvent(AmpEvent.QuibPreviewTimerExpired);
    void publish();
  });

  const properties = {
    channelKey: preview.channelKey,
    isReply: !!preview.parentQuib,
    hasEmbeds: preview.queuedQuibs.every(quib => quib.embeds.length > 0),
  };
  const undo = () => {
    trackEvent(AmpEvent.ClickQuibPreviewUndo, properties);
    // Has to happen even though the screen is about to go: otherwise the countdown could still
    // publish during the way back.
    stop();
    if (navigation.isFocused()) navigation.goBack();
  };
  const publishNow = () => {
    trackEvent(AmpEvent.ClickQuibPreviewQuib, properties);
    stop();
    void publish();
  };
  const icon = isPublishing ? (
    <LoadingIndicator size={19} color={colors.textLight} />
  ) : (
    isRunning && (
      <CircleProgressIndicator
        progress={progress}
        startSide="top"
        stroke={colors.progressOnAction}
        strokeAlternate={colors.progressTrackOnAction}
      />
    )
  );
  return (
    <View style={[styles.bar, atoms.borderT]}>
      <Button title="Undo" variant="inverted" disabled={isPublishing} onPress={undo} />
      <Button title="Quib now" variant="primary" icon={icon} disabled={isPublishing} onPress={publishNow} />
    </View>
  );
};

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', justifyContent: 'flex-end', gap: sizes.s3, padding: sizes.s3 },
});
