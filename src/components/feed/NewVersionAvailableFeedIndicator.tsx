import { StyleSheet, View } from 'react-native';
import { prefersNoOTAUpdates, useCheckForOverTheAirUpdate } from '@/account/CheckForOverTheAirUpdate';
import { useCurrentUser } from '@/account/signedIn';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { TextWithPress } from '@/components/text/TextWithPress';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    padding: sizes.s3,
  },
});

export const NewVersionAvailableFeedIndicator = () => {
  const { colors, atoms } = useTheme();
  const user = useCurrentUser();
  const { hasDownloadedUpdate, restart } = useCheckForOverTheAirUpdate();
  const { trackEvent } = useAnalytics();
  if (!hasDownloadedUpdate || (user && prefersNoOTAUpdates(user))) return null;

  const press = () => {
    trackEvent(MobileAmpEvent.PressNewVersionRestart);
    void restart();
  };
  return (
    <View style={[styles.row, atoms.borderB]}>
      <Octicons name="apps" color={colors.textMuted} />
      <Text2 size="xs" color="muted" numberOfLines={2}>
        New Brimlark version is available!{' · '}
        <TextWithPress onPress={press} style={atoms.colorLink}>
          Restart
        </TextWithPress>
      </Text2>
    </View>
  );
};
