/*
 * Renders a notice with an inline link and a close button until a stored flag says it has been
 * dismissed. The `nudge` prop picks an entry from a table, which supplies the text, the help page
 * and the key of that flag. Both the link and the close button set the flag, and the component
 * then renders nothing.
 */
import { StyleSheet, View } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { hitSlop } from '@/components/theme/hitSlop';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { trackError } from '@/errors/trackError';
import { openInAppBrowser } from '@/platform/openAddress';
import { channelChangesHelpUrl } from '@/settings';
import { useStoredBoolean } from '@/storage/syncStorage';

/**
 * The keys of this table are the values that the `nudge` prop accepts. A nudge with its own
 * `dismissedKey` is dismissed independently, and changing that key shows the nudge again to users
 * who had closed it. The text ends in a space because the link follows on the same line.
 */
const nudges = {
  'channel-updates': {
    text: 'Channels have changed. ',
    helpUrl: channelChangesHelpUrl,
    dismissedKey: 'dismissed-channel-updates-composer-nudge',
  },
};

const styles = StyleSheet.create({
  notice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    paddingHorizontal: sizes.s4,
    paddingVertical: sizes.s3,
  },
  text: { flex: 1 },
});

/** Announces a change until the user dismisses it or opens the details. */
export const FeatureUpdateNudge = ({ nudge }: { nudge: keyof typeof nudges }) => {
  const { colors } = useTheme();
  const { text, helpUrl, dismissedKey } = nudges[nudge];
  const [isDismissed, setIsDismissed] = useStoredBoolean(dismissedKey);
  if (isDismissed) return null;

  const readMore = () => {
    // Set without waiting for the browser: if the page fails to open, the error is reported and
    // the nudge stays dismissed.
    setIsDismissed(true);
    openInAppBrowser(helpUrl).catch(trackError);
  };
  return (
    <View style={[styles.notice, { backgroundColor: colors.bgFaint }]}>
      <Text2 size="sm" style={styles.text}>
        {text}
        <Text2 size="sm" color="primary" weight="medium" accessibilityRole="link" onPress={readMore}>
          Learn more
        </Text2>
      </Text2>
      <Press accessibilityLabel="Close" withHaptic hitSlop={hitSlop} onPress={() => setIsDismissed(true)}>
        <Octicons name="x" size={16} color={colors.textMuted} />
      </Press>
    </View>
  );
};
