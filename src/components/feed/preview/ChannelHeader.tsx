/*
 * Provides the two parts of a channel's header: a title with an optional image, and buttons for
 * details and sharing. The title's wording and the choice of image come from describeFeed, while
 * the buttons need only the channel's key.
 */
import { Platform, StyleSheet, View } from 'react-native';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { shareChannel } from '@/components/channels/useShareChannel';
import { HeaderButton } from '@/components/feed/HeaderButton';
import { Octicons } from '@/components/glyphs/glyphSets';
import { FeedImage } from '@/components/images/FeedImage';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { usePush } from '@/routing/useNavigationMethods';
import { describeFeed } from './describeFeed';

/**
 * The text may shrink, so a long title is cut off within the row and does not push past it.
 */
const styles = StyleSheet.create({
  title: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2 },
  text: { flexShrink: 1 },
  // Native headers add this padding themselves.
  buttons: { flexDirection: 'row', gap: sizes.s3, paddingRight: Platform.OS === 'web' ? 16 : 0 },
});

export const ChannelTitle = ({ channel }: { channel: ChannelRecord }) => {
  // A built-in feed gets its name and no image; the key memes gives /memes with the channel's
  // image.
  const { title, hasImage } = describeFeed(channel);
  return (
    <View style={styles.title}>
      {hasImage && <FeedImage size={28} imageUrl={channel.imageUrl} />}
      <Text2 size="lg" weight="semibold" numberOfLines={1} accessibilityRole="header" style={styles.text}>
        {title}
      </Text2>
    </View>
  );
};

/**
 * Both actions work from the key alone: details opens a screen for it, and share passes it on.
 */
export const ChannelButtons = ({ channel: { key } }: { channel: ChannelRecord }) => {
  const push = usePush();
  const { trackEvent } = useAnalytics();
  const share = () => {
    // Tracked on the press itself, so the event says nothing about whether the sharing was
    // completed.
    trackEvent(MobileAmpEvent.ClickShareChannelKebabAction, { channel: key });
    shareChannel(key);
  };
  return (
    <View style={styles.buttons}>
      <HeaderButton
        accessibilityLabel="Channel details"
        onPress={() => push('FeedDetails', { feedKey: key })}
      >
        <Octicons name="info" size={18} />
      </HeaderButton>
      <HeaderButton accessibilityLabel="Share channel" onPress={share}>
        <Octicons name="share" size={18} />
      </HeaderButton>
    </View>
  );
};
