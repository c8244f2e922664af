/*
 * Shows a starter pack link as a tall card, a full-width picture above the title and description.
 * A press reports the pack by its title and then hands the url to the routing hook, which picks
 * between navigating and opening it.
 */
import { StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { OpenGraph } from '@/api/records/QuibEmbeds';
import { Press } from '@/components/buttons/Press';
import { RemoteImage } from '@/components/images/RemoteImage';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { clipped } from '@/platform/clipped';
import { usePossiblyNavigateOrOpenUrl } from '@/routing/usePossiblyNavigateOrOpenUrl';

/** A link to a starter pack. */
export const StarterPackAttachment = ({
  og: { url, image, title, description },
  disabled = false,
  skipWrapperStyles = false,
}: {
  og: OpenGraph;
  disabled?: boolean;
  /**
   * Removes only the top margin; border, shadow and background stay.
   */
  skipWrapperStyles?: boolean;
}) => {
  const { colors, atoms } = useTheme();
  const { trackEvent } = useAnalytics();
  const openUrl = usePossiblyNavigateOrOpenUrl();

  const open = () => {
    trackEvent(SharedAmpEvent.PressStarterPackOnFeed, { name: title });
    // The result is deliberately not awaited, and the event above is sent without waiting for the
    // link to open.
    void openUrl({ url });
  };
  return (
    <Press
      accessibilityRole="link"
      disabled={disabled}
      onPress={open}
      pressedStyle={styles.pressed}
      style={[
        styles.card,
        atoms.border,
        atoms.shadow,
        !skipWrapperStyles && styles.spaced,
        { backgroundColor: colors.bgAppStart },
      ]}
    >
      <RemoteImage
        uri={image}
        recyclingKey={image}
        contentPosition="top left"
        style={[styles.picture, { backgroundColor: colors.bgMuted }]}
      />
      <View style={styles.words}>
        <Text2 numberOfLines={2}>{title}</Text2>
        <Text2 size="sm" color="faint" numberOfLines={3}>
          {description}
        </Text2>
      </View>
    </Press>
  );
};

/**
 * The picture's height follows from its width through the ratio: 382 points wide gives 382 / 1.91
 * = 200 high. Its muted background shows wherever no image covers it.
 */
const styles = StyleSheet.create({
  spaced: { marginTop: sizes.s2 },
  card: { width: '100%', borderRadius: 12, ...clipped },
  pressed: { opacity: 0.95 },
  picture: { width: '100%', aspectRatio: 1.91 },
  words: { padding: sizes.s3, gap: 2 },
});
