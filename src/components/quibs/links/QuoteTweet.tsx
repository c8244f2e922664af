/*
 * Renders a link to an X post as a small quoted post. The author's name and handle are parsed out
 * of the page title by parseXPost, while the post's text arrives ready in tweet. A press records
 * the click and then opens the address through openAddress, not through the app's own routing
 * hook.
 */
import { StyleSheet, View } from 'react-native';
import { QuibClickType, useTrackQuibClick } from '@/analytics/quibTracking';
import { Press } from '@/components/buttons/Press';
import { Text } from '@/components/text/Text';
import { useQuibBodyTextStyle } from '@/components/text/useQuibBodyTextStyle';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { logErrorInDevOnly } from '@/errors/devLog';
import { openAddress } from '@/platform/openAddress';
import { XTopHatIcon } from '../header/icons';
import { parseXPost } from './parseXPost';

/** A link to a post on X, rendered as that post. */
export const QuoteTweet = ({
  url,
  title,
  tweet,
  skipWrapperStyles = false,
}: {
  url: string;
  title: string;
  tweet: string;
  /**
   * Drops both the top margin and the border; the padding stays.
   */
  skipWrapperStyles?: boolean;
  variant?: string;
}) => {
  const { colors, atoms } = useTheme();
  const textStyle = useQuibBodyTextStyle();
  const trackQuibClick = useTrackQuibClick();
  // The name is trimmed at its end when shown, because the handle brings its own leading space.
  // Without a handle the name stands alone.
  const { displayName, handle } = parseXPost(title);

  const open = () => {
    trackQuibClick({ type: QuibClickType.ExtLink });
    // A failure to open is caught here, so it doesn't surface as an unhandled rejection.
    void openAddress(url).catch(logErrorInDevOnly);
  };
  return (
    <Press
      accessibilityRole="link"
      onPress={open}
      style={[styles.card, !skipWrapperStyles && [styles.framed, atoms.border]]}
    >
      <View style={styles.header}>
        <XTopHatIcon size={12} color={colors.textMuted} />
        <Text numberOfLines={1} style={[textStyle, atoms.fontSemibold, styles.name]}>
          {displayName.trimEnd()}
          {handle && (
            <Text style={[textStyle, atoms.fontRegular, { color: colors.feedMuted }]}> @{handle}</Text>
          )}
        </Text>
      </View>
      <Text numberOfLines={5} style={textStyle}>
        {tweet}
      </Text>
    </Press>
  );
};

/**
 * The name may shrink, so a long one is cut on its single line and the logo stays in view.
 */
const styles = StyleSheet.create({
  card: { width: '100%', padding: sizes.s3, gap: sizes.s1, borderRadius: 12 },
  framed: { marginTop: sizes.s2 },
  header: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  name: { flexShrink: 1, maxWidth: '90%' },
});
