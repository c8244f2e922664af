/*
 * Renders a channel's image and key as one pressable tag. The size decides both the diameter of
 * the image and the look of the tag: 'feed' is compact, 'threads' has no background and
 * link-coloured text, and other sizes are large with a background. The theme and the variant
 * choose that background. What a press does is left to the caller.
 */
import { type Insets, StyleSheet } from 'react-native';
import { usePrefetchChannelFollowersYouKnow } from '@/api/channels/channelLists';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { Press } from '@/components/buttons/Press';
import { RowText } from '@/components/text/RowText';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { bodyFontSize, bodyLineHeight } from '@/components/theme/typeScale';
import { type ChannelImageSize, ChannelRemoteImage } from './ChannelRemoteImage';

export type ChannelTagVariant = 'default' | 'direct-quib';

/**
 * Exported so that text beside a tag can use the same colour as its key.
 */
export const channelTagTextColor = (dark: boolean) => (dark ? '#9FA3AF' : '#546473');

/**
 * The variant changes just the background; the text colour is the same for both.
 */
const channelTagBackgroundColor = (dark: boolean, variant: ChannelTagVariant) => {
  if (variant === 'direct-quib') return dark ? '#473962' : '#E9E7F9';
  return dark ? '#27212F' : '#F2F2F2';
};

export const ChannelTagPressable = ({
  channel: { key, imageUrl },
  variant = 'default',
  onPress,
  hitSlop,
  size,
}: {
  channel: Pick<ChannelRecord, 'key' | 'imageUrl'>;
  variant?: ChannelTagVariant;
  onPress?: () => void;
  hitSlop?: Insets;
  size: ChannelImageSize;
}) => {
  const { dark, colors, atoms } = useTheme();
  // Called when the finger goes down, so the request starts before the press completes. Its result
  // isn't awaited here.
  const prefetchFollowersYouKnow = usePrefetchChannelFollowersYouKnow();
  const isCompact = size === 'feed';
  // The plain styles come last in the text's style array, so they override the size and colour set
  // before them. The padding of the large tag still applies.
  const isPlain = size === 'threads';
  return (
    <Press
      accessibilityRole="link"
      accessibilityLabel={`Channel ${key}`}
      onPressIn={() => void prefetchFollowersYouKnow({ channelKey: key, limit: 1 })}
      onPress={onPress}
      hitSlop={hitSlop}
      pressedStyle={atoms.opacity75}
      style={[
        styles.tag,
        isCompact ? styles.compact : styles.large,
        !isPlain && { backgroundColor: channelTagBackgroundColor(dark, variant) },
      ]}
    >
      <ChannelRemoteImage channelImageUrl={imageUrl} size={size} />
      <RowText
        numberOfLines={1}
        style={[
          styles.key,
          isCompact ? styles.compactKey : styles.largeKey,
          { color: channelTagTextColor(dark) },
          isPlain && [atoms.textLg, atoms.fontSemibold, { color: colors.textLink }],
        ]}
      >
        {key}
      </RowText>
    </Press>
  );
};

/**
 * The tag and its key both need flexShrink, or a long key would push past the row instead of being
 * cut to one line.
 */
const styles = StyleSheet.create({
  tag: { flexDirection: 'row', alignItems: 'center', flexShrink: 1 },
  // Shrinks before the author's name does, down to about one letter.
  compact: {
    minHeight: 22,
    minWidth: 44,
    flexShrink: 10_000,
    paddingLeft: sizes.s1,
    paddingRight: 7,
    borderRadius: 11,
  },
  large: { paddingLeft: 6, paddingRight: 10, paddingVertical: 5, borderRadius: 16 },
  key: { flexShrink: 1, marginLeft: sizes.s1, fontWeight: '500', letterSpacing: -0.25 },
  compactKey: { fontSize: bodyFontSize, lineHeight: bodyLineHeight },
  largeKey: { fontSize: 15, lineHeight: 20 },
});
