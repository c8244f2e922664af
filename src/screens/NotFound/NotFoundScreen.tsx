/*
 * Shows a fixed, centred message for an address that leads nowhere; it loads no data and offers no
 * action of its own.
 */
import { StyleSheet, View } from 'react-native';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 32 },
});

export const NotFoundScreen = buildScreen({ name: 'NotFound' }, () => (
  <View style={styles.page}>
    <Text2 color="muted" align="center">
      This page does not exist.
    </Text2>
  </View>
));
