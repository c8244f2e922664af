import { StyleSheet, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useActiveChannelStreak, useStopActiveChannelStreak } from '@/api/channels/channelStreaks';
import type { UserRecord } from '@/api/records/UserRecord';
import { useHaptics } from '@/components/buttons/useHaptics';
import { StarIcon } from '@/components/glyphs/glyphSets';
import { ChannelRemoteImage } from '@/components/quibs/header/ChannelRemoteImage';
import { OptionalSection } from '@/components/screen/OptionalSection';
import { useTheme } from '@/components/theme/ThemeProvider';
import { trackError } from '@/errors/trackError';
import { usePush } from '@/routing/useNavigationMethods';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { useUserAppContext } from '@/state/UserAppContext';
import { useIsAdmin } from '@/state/useIsAdmin';
import { aboutChannelStreakPromptKey, startChannelStreakPromptKey } from '@/storage/promptKeys';
import { Chip, ChipPlaceholder } from './Chip';

const star = { fill: '#EAB305', outline: '#FCF4DA', tint: '#EAB30526' };

const StarBadge = () => (
  <Svg width={10} height={10} viewBox="0 0 24 24" aria-hidden>
    <Path
      d="M12 2l3.1 6.3 6.9 1-5 4.9 1.2 6.8-6.2-3.2L5.8 21 7 14.2 2 9.3l6.9-1z"
      fill={star.fill}
      stroke={star.outline}
      strokeWidth={2}
      strokeLinecap="round"
      strokeLinejoin="round"
    />
  </Svg>
);

type StreakChipProps = {
  streak: NonNullable<UserRecord['streak']>;
  onOpen: () => void;
  onLongPress?: () => void;
};

const StreakChip = ({ streak: { channel, streakCount }, onOpen, onLongPress }: StreakChipProps) => {
  const { dark, colors, atoms } = useTheme();
  const { trackEvent } = useAnalytics();
  const text = `${Math.max(1, streakCount || 0)}d`;
  return (
    <Chip
      accessibilityLabel={`${text} streak in /${channel.key}`}
      icon={
        <View style={styles.picture}>
          <ChannelRemoteImage channelImageUrl={channel.imageUrl} size="feed" />
          <View style={styles.star}>
            <StarBadge />
          </View>
        </View>
      }
      text={text}
      textColor={colors.textYellow}
      style={
        dark
          ? [atoms.border, { backgroundColor: colors.bgAppStart, borderColor: colors.textYellow }]
          : { backgroundColor: star.tint }
      }
      onPress={() => {
        trackEvent(SharedAmpEvent.ClickProfileChannelStreakNavigateToChannel, {});
        onOpen();
      }}
      onLongPress={onLongPress}
    />
  );
};

const ChannelStreaksSelf = ({ zun }: { zun: number }) => {
  const { colors, atoms } = useTheme();
  const { streak } = useActiveChannelStreak({ zun }).data.result;
  const stopStreak = useStopActiveChannelStreak();
  const isAdmin = useIsAdmin();
  const { showGlobalPrompt } = useGlobalPrompts();
  const { trackEvent } = useAnalytics();
  const { triggerImpactAsync } = useHaptics();

  const start = () => {
    trackEvent(SharedAmpEvent.ClickProfileChannelStreak, {});
    showGlobalPrompt({ key: startChannelStreakPromptKey });
  };
  const stop = () => {
    void triggerImpactAsync();
    stopStreak({ zun }).catch(trackError);
  };
  return streak ? (
    <StreakChip
      streak={streak}
      onOpen={() => showGlobalPrompt({ key: aboutChannelStreakPromptKey })}
      onLongPress={isAdmin ? stop : undefined}
    />
  ) : (
    <Chip
      icon={<StarIcon size={14} color={colors.textMuted} />}
      text="Start a streak"
      style={atoms.border}
      onPress={start}
    />
  );
};

export const ChannelStreaksSection = ({
  user: { zun, streak },
  isOwn,
}: {
  user: UserRecord;
  isOwn: boolean;
}) => {
  const push = usePush();
  if (useUserAppContext().optedOutChannelStreaks) return null;
  return (
    <OptionalSection placeholder={<ChipPlaceholder />}>
      {isOwn ? (
        <ChannelStreaksSelf zun={zun} />
      ) : (
        streak && (
          <StreakChip streak={streak} onOpen={() => push('Channel', { channelKey: streak.channel.key })} />
        )
      )}
    </OptionalSection>
  );
};

const styles = StyleSheet.create({
  picture: { marginRight: 2 },
  star: { position: 'absolute', right: -4, bottom: -2 },
});
