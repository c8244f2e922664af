/*
 * Shows a channel link as a compact card: picture, title with the channel's key, follower count
 * and description. It keeps no state and leaves the press to CompactLinkCard, which gets the url
 * and the disabled flag.
 */
import { StyleSheet, View } from 'react-native';
import type { OpenGraph } from '@/api/records/QuibEmbeds';
import { Ionicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';
import { formatShorthandNumber } from '@/utilities/numbers';
import { CardDescription, CardPicture, CompactLinkCard } from './CompactLinkCard';

/** A link to a channel. */
export const ChannelAttachment = ({
  og: { url, image, title, description, channel },
  disabled = false,
}: {
  /**
   * The channel in it may be absent; the key is then left out and the follower count is formatted
   * from 0.
   */
  og: OpenGraph;
  disabled?: boolean;
  variant?: string;
}) => {
  const { colors } = useTheme();
  return (
    <CompactLinkCard disabled={disabled} url={url} square={<CardPicture image={image} />}>
      <View style={styles.line}>
        <Text2 size="sm" weight="medium" numberOfLines={1} style={styles.title}>
          {title}
          {channel && <Text2 size="sm" color="faint">{` · /${channel.key}`}</Text2>}
        </Text2>
        <Ionicons name="person-outline" size={10} color={colors.textFaint} />
        <Text2 size="xs" color="faint">
          {formatShorthandNumber(channel?.followerCount ?? 0)}
        </Text2>
      </View>
      <CardDescription text={description} />
    </CompactLinkCard>
  );
};

/**
 * The title takes the width left over, which keeps the icon and count at the right edge while a
 * long title is cut.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 3 },
  title: { flex: 1 },
});
