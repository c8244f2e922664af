/*
 * Explains the signed-in user's active channel streak in a global prompt: its length, its daily
 * window, whether they have posted in it and how much time is left. The content compares the
 * cached streak with the moment it was opened and refetches if the window had already ended by
 * then. Once the data is usable, it goes to a details view that does all its time arithmetic
 * against that same fixed moment. Both the help link and the channel button lead out of the sheet,
 * the latter after closing it.
 */
import { getCalendars } from 'expo-localization';
import { type PropsWithChildren, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useActiveChannelStreak } from '@/api/channels/channelStreaks';
import type { ChannelStreak } from '@/api/records/ChannelStreak';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Press } from '@/components/buttons/Press';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { Octicons } from '@/components/glyphs/glyphSets';
import { GlobalPrompt } from '@/components/prompts/GlobalPrompt';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { SheetBoundary } from '@/components/sheets/SheetBoundary';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { hitSlop } from '@/components/theme/hitSlop';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { trackError } from '@/errors/trackError';
import { openAddress } from '@/platform/openAddress';
import { usePush } from '@/routing/useNavigationMethods';
import { channelStreaksHelpUrl } from '@/settings';
import { aboutChannelStreakPromptKey } from '@/storage/promptKeys';
import { useOnMount } from '@/utilities/hooks';
import { timeLeft, windowCount, windowTime } from './promptTexts';
import { useCloseThen } from './useCloseThen';

/**
 * The metadata may be absent from a streak; this is its type once that has been ruled out.
 */
type StreakWindow = NonNullable<ChannelStreak['metadata']>;

/**
 * Children sit on the same row as the value, which is how the status icon ends up beside the quib
 * count.
 */
const Fact = ({ label, value, children }: PropsWithChildren<{ label: string; value: string }>) => (
  <View>
    <Text2 size="sm" color="muted">
      {label}
    </Text2>
    <View style={styles.row}>
      <Text2 weight="semibold">{value}</Text2>
      {children}
    </View>
  </View>
);

const StreakDetails = ({
  streak,
  window,
  now,
}: {
  streak: ChannelStreak;
  window: StreakWindow;
  /**
   * In milliseconds, and fixed at opening, so the remaining time does not count down while the
   * sheet stays open.
   */
  now: number;
}) => {
  const { colors, atoms } = useTheme();
  const { close } = useSheet();
  const closeThen = useCloseThen();
  const push = usePush();
  const { startedAtTimestamp, expiresAtTimestamp, alreadyQuibbedToday: hasPosted } = window;
  // The calendar list may be empty and the zone may be null; both become undefined, so that
  // windowTime gets a single "unknown" value.
  const timeZone = getCalendars()[0]?.timeZone ?? undefined;
  // With an expiry 7,200,000 ms after now, two hours are left. The same span serves both messages
  // below: the wait for the next window if the user has posted, or the time left to post if not.
  const left = timeLeft(expiresAtTimestamp - now);
  return (
    <>
      <View style={styles.row}>
        <Text2 size="xl" weight="bold" accessibilityRole="header">
          About your streak
        </Text2>
        <Press
          accessibilityRole="link"
          accessibilityLabel="Learn more about streaks"
          hitSlop={hitSlop}
          onPress={() => openAddress(channelStreaksHelpUrl).catch(trackError)}
        >
          <Octicons name="info" size={18} color={colors.textMuted} />
        </Press>
      </View>
      <Fact label="Streak length" value={String(streak.streakCount)} />
      <Fact
        label="Your streak window"
        value={`${windowTime(startedAtTimestamp, timeZone)} to ${windowTime(expiresAtTimestamp, timeZone)}`}
      />
      <Fact label="Current streak window" value={windowCount(window.latestWindowQuibCount)}>
        <Octicons
          name={hasPosted ? 'check-circle-fill' : 'alert'}
          color={hasPosted ? colors.textSuccess : colors.textMuted}
        />
      </Fact>
      <View
        style={[
          atoms.border,
          atoms.roundedLg,
          { padding: sizes.s3, backgroundColor: hasPosted ? colors.bgLightGreen : colors.bgAppEnd },
        ]}
      >
        <Text2 weight="semibold" align="center" color={hasPosted ? 'success' : 'muted'}>
          {hasPosted ? `Your next window starts in ${left}` : `You have ${left} left to quib`}
        </Text2>
      </View>
      <View style={styles.row}>
        <ButtonV2 title="Close" variant="tertiary" width="flex1" onPress={() => close()} />
        <ButtonV2
          title="Go to channel"
          width="flex1"
          onPress={() => closeThen(() => push('Channel', { channelKey: streak.channel.key }))}
        />
      </View>
    </>
  );
};

export const AboutChannelStreakPromptContent = () => {
  const { zun } = useCurrentUser_UNSAFE();
  // The result is read without a check below, so this hook has to deliver data on the first
  // render; loading is left to the boundary around this component.
  const { data, dataUpdatedAt, refetch, isError, isFetching } = useActiveChannelStreak({ zun });
  // Date.now is passed uncalled, so React runs it on the first render only and the opening time
  // survives later renders.
  const [openedAt] = useState(Date.now);
  const { streak } = data.result;
  const window = streak?.metadata;

  // The streak is cached for hours, so its window may have ended since.
  const isOutdated = !!window && window.expiresAtTimestamp <= openedAt && dataUpdatedAt < openedAt;
  // Opened at 10:00 with a window that ended at 9:00 and data from 8:00, this refetches. The new
  // data is dated after 10:00, which makes isOutdated false even if its window has also ended, so
  // the refetch cannot loop.
  useEffect(() => {
    if (isOutdated) void refetch();
  }, [isOutdated, refetch]);

  // Old details stay hidden until fresh ones arrive. The failure view waits for fetching to stop,
  // so a retry shows the spinner again.
  if (isOutdated)
    return isError && !isFetching ? (
      <LoadFailureIndicator retry={refetch} />
    ) : (
      <LoadingIndicator style={styles.loading} />
    );
  // Covers both a user without an active streak and a streak that carries no window.
  if (!streak || !window) return <Text2 align="center">No channel streak metadata found.</Text2>;
  return <StreakDetails streak={streak} window={window} now={openedAt} />;
};

/**
 * The event is sent from outside the boundary, so a showing is counted even while the streak
 * inside is still loading or has failed to load.
 */
const TrackedContent = () => {
  const { trackEvent } = useAnalytics();
  useOnMount(() => trackEvent(AmpEvent.ShowAboutChannelStreakPrompt));
  return (
    <SheetBoundary>
      <BottomSheetContentContainer style={styles.content}>
        <AboutChannelStreakPromptContent />
      </BottomSheetContentContainer>
    </SheetBoundary>
  );
};

/**
 * The tracking hook lives in the child, so the event follows the mounting of the sheet's content
 * and not of this wrapper.
 */
export const AboutChannelStreakPrompt = () => (
  <GlobalPrompt storageKey={aboutChannelStreakPromptKey} withExtraShadow>
    <TrackedContent />
  </GlobalPrompt>
);

const styles = StyleSheet.create({
  content: { gap: sizes.s4, justifyContent: 'center' },
  row: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2 },
  loading: { height: 120 },
});
