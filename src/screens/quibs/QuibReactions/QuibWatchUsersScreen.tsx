/*
 * Shows one fixed, centred note where a list of users might be expected. The screen runs no query
 * and reads no route parameters, because bookmarks are presented as anonymous.
 */
import { StyleSheet, View } from 'react-native';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';

const styles = StyleSheet.create({ note: { flex: 1, justifyContent: 'center', padding: sizes.s8 } });

const QuibWatchUsersScreenContent = () => (
  <View style={styles.note}>
    <Text2 align="center">Quib bookmarks are anonymous. 👀</Text2>
  </View>
);

export const QuibWatchUsersScreen = buildScreen({ name: 'QuibWatchUsers' }, QuibWatchUsersScreenContent);
