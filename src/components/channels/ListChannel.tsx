/*
 * Renders a channel as a pressable row that opens it, with its image, name, description and an
 * optional follow button. The row takes the globally cached channel and falls back to the record
 * it was given. That one record feeds the texts, the link and the follow button, so they agree
 * with each other. `RowStyle` decides the sizes and where the button goes.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { useGloballyCachedChannel } from '@/api/channels/channels';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { Octicons } from '@/components/glyphs/glyphSets';
import { FeedImage } from '@/components/images/FeedImage';
import { useLinkifyText } from '@/components/quibs/text/useLinkifyText';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { keepTaps } from '@/platform/keepTaps';
import { useNavigate } from '@/routing/useNavigationMethods';
import { formatShorthandNumber } from '@/utilities/numbers';
import { toOneLine } from '@/utilities/text';
import { FeedFollowButton } from './FeedFollowButton';

/**
 * "default" has padding, a bottom border and larger description text. "notification" has a 32
 * point image instead of 48 and a follow button with only an icon. "notification-vertical" leaves
 * out the key and follower count and puts the button below the description.
 */
type RowStyle = 'default' | 'notification' | 'notification-vertical';

/**
 * Kept outside the component so that each render passes the same object.
 */
const linkOptions = { skipVellomireLinkTruncate: true, treatImageUrlsAsLinks: true };

const ListChannelDescription = ({
  style,
  description,
  descriptionMentionedUsernames = [],
}: {
  style: RowStyle;
  description: string;
  descriptionMentionedUsernames?: string[];
}) => {
  // The description is put on one line before links and mentions are found in it. Usernames come
  // from the record, and no channel mentions are passed.
  const { linkifiedText } = useLinkifyText({
    text: toOneLine(description),
    mentions: descriptionMentionedUsernames,
    channelMentions: [],
    options: linkOptions,
  });
  return (
    <Text2 {...keepTaps} size={style === 'default' ? 'base' : 'sm'}>
      {linkifiedText}
    </Text2>
  );
};

/** A channel's key and its number of followers, on one line. */
export const ChannelKeyAndCount = ({ channel }: { channel: ChannelRecord }) => {
  // A long key is cut off and gives way to the count next to it. A missing follower count shows as
  // 0.
  const { colors } = useTheme();
  return (
    <View style={styles.keyLine}>
      <Text2 color="muted" numberOfLines={1} style={styles.shrink}>
        /{channel.key}
      </Text2>
      <Text2 color="muted">·</Text2>
      <Octicons name="person" size={14} color={colors.textMuted} />
      <Text2 color="muted">{formatShorthandNumber(channel.followerCount ?? 0)}</Text2>
    </View>
  );
};

type ListChannelProps = {
  channel: ChannelRecord;
  style?: RowStyle;
  actionComponent?: 'follow-button';
  /**
   * Passed to the follow button, so it has no effect without `actionComponent`.
   */
  onFollowCallback?: (follow: boolean) => void;
  /** Runs before the channel opens. */
  onPressCallback?: () => void;
};

export const ListChannel = ({
  channel: fallback,
  style = 'default',
  actionComponent,
  onFollowCallback,
  onPressCallback,
}: ListChannelProps) => {
  const { atoms } = useTheme();
  // Read the channel from here on, not from the prop, which may be older than the cached record.
  const channel = useGloballyCachedChannel({ fallback });
  const navigate = useNavigate();
  const isVertical = style === 'notification-vertical';
  const open = () => {
    // Comes before the navigation, so the callback still runs with this screen in front.
    onPressCallback?.();
    navigate('Channel', { channelKey: channel.key });
  };
  // False without an `actionComponent`, which React renders as nothing in either of the two places
  // below.
  const action = actionComponent === 'follow-button' && (
    <FeedFollowButton
      channel={channel}
      location="list channel"
      isViewerFollowing={channel.viewerContext?.following}
      variant={style === 'notification' ? 'icon' : 'default'}
      onClickCallback={onFollowCallback}
    />
  );
  return (
    <Pressable
      role="link"
      onPress={open}
      style={({ pressed }) => [
        styles.row,
        style === 'default' && [styles.padded, atoms.borderB],
        pressed && atoms.opacity75,
      ]}
    >
      <FeedImage imageUrl={channel.imageUrl} size={style === 'notification' ? 32 : 48} />
      <View style={styles.column}>
        <View style={styles.row}>
          <View style={atoms.flex1}>
            <Text2 weight="bold" numberOfLines={1}>
              {channel.name}
            </Text2>
            {!isVertical && <ChannelKeyAndCount channel={channel} />}
          </View>
          {!isVertical && action}
        </View>
        {!!channel.description && (
          <ListChannelDescription
            style={style}
            description={channel.description}
            descriptionMentionedUsernames={channel.descriptionMentionedUsernames}
          />
        )}
        {isVertical && <View style={styles.row}>{action}</View>}
      </View>
    </Pressable>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: 10 },
  padded: { paddingHorizontal: sizes.s4, paddingVertical: sizes.s3 },
  column: { flex: 1, gap: sizes.s1 },
  keyLine: { flexDirection: 'row', alignItems: 'center', gap: sizes.s1 },
  shrink: { flexShrink: 1 },
});
