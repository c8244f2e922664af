/*
 * Fills the banner's place with a spinner and a short message while a new user's feed is being
 * rebuilt; it takes no props and keeps no state.
 */
import { StyleSheet, View } from 'react-native';
import { SquareSpinner } from '@/components/glyphs/SquareSpinner';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';

const styles = StyleSheet.create({ view: { alignItems: 'center', gap: sizes.s2, padding: sizes.s8 } });

export const NewUserRefreshingFeed = () => (
  <View style={styles.view}>
    <SquareSpinner />
    <Text2 size="xl" weight="semibold" align="center">
      Personalizing your feed
    </Text2>
    <Text2 color="muted" align="center">
      Your feed will continue to get better as you follow more people.
    </Text2>
  </View>
);
