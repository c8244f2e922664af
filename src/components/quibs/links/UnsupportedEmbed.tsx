/*
 * Stands in for a preview when a link has none: a short notice with a button that opens the
 * source. Only the button is pressable, not the row. A press sends an analytics event with the
 * address and then opens that same address.
 */
import { StyleSheet, View } from 'react-native';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { logErrorInDevOnly } from '@/errors/devLog';
import { openAddress } from '@/platform/openAddress';

/** A link that the backend could not resolve. */
export const UnsupportedEmbed = ({ source }: { source: string }) => {
  const { colors, atoms } = useTheme();
  const { trackEvent } = useAnalytics();
  const open = () => {
    trackEvent(AmpEvent.VisitingExternalURL, { source });
    // The promise isn't awaited; a rejection goes to the development log and the user sees no
    // message.
    void openAddress(source).catch(logErrorInDevOnly);
  };
  return (
    <View style={[styles.row, { backgroundColor: colors.bgAppEnd }]}>
      <Text2 size="xs" color="muted" numberOfLines={1} style={styles.words}>
        No preview found for shared link
      </Text2>
      <Press accessibilityRole="link" onPress={open} style={styles.link} pressedStyle={atoms.opacity75}>
        <Octicons name="link-external" size={10} color={colors.textLink} />
        <Text2 size="xs" color="primary">
          View source
        </Text2>
      </Press>
    </View>
  );
};

/**
 * Only the notice may shrink, so on a narrow screen it is cut to one line while the button keeps
 * its full width.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: sizes.s2,
    marginTop: sizes.s2,
    paddingHorizontal: sizes.s3,
    paddingVertical: 10,
    borderRadius: 12,
  },
  words: { flexShrink: 1, maxWidth: '90%' },
  link: { flexDirection: 'row', alignItems: 'center', gap: sizes.s1 },
});
