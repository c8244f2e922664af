import { StyleSheet } from 'react-native';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { UserLocation } from '@/api/records/UserRecord';
import { Press } from '@/components/buttons/Press';
import { Ionicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePush } from '@/routing/useNavigationMethods';
import { shortPlace } from '../profileView';

export const LocationSection = ({ location: { placeId, description } }: { location: UserLocation }) => {
  const { colors } = useTheme();
  const { trackEvent } = useAnalytics();
  const push = usePush();
  if (!placeId || !description) return null;

  const place = shortPlace(description);
  const open = () => {
    trackEvent(AmpEvent.ClickLocation, { locationDescription: place });
    push('LocationUsers', { placeId, description: place });
  };
  return (
    <Press onPress={open} style={styles.row}>
      <Ionicons name="location-outline" size={18} color={colors.textFaint} />
      <Text2 size="sm" color="faint" numberOfLines={1} style={styles.text}>
        {place}
      </Text2>
    </Press>
  );
};

const styles = StyleSheet.create({
  row: {
    flexShrink: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 2,
    minHeight: 32,
    // Level with the counts beside it, and close to them where it stands below.
    marginTop: -6,
    marginBottom: 6,
  },
  text: { flexShrink: 1 },
});
