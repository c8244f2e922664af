/*
 * Shows a user's short name on a single line, centred vertically in a box as tall as a default
 * thumbnail.
 */
import { StyleSheet, View } from 'react-native';
import type { UserRecord } from '@/api/records/UserRecord';
import { defaultThumbnailDiameter } from '@/components/images/imageAddresses';
import { Text } from '@/components/text/Text';
import { typeScale } from '@/components/theme/typeScale';
import { resolveUsernameShort } from '@/utilities/userNames';

type UserUsernameProps = {
  user: Pick<UserRecord, 'zun' | 'username'>;
  variant: 'header' | 'direct';
};

export const UserUsername = ({ user: { zun, username }, variant }: UserUsernameProps) => (
  <View style={styles.box}>
    <Text numberOfLines={1} style={styles[variant]}>
      {resolveUsernameShort({ zun, username })}
    </Text>
  </View>
);

/**
 * `box` may shrink, so a long name is cut instead of pushing out its neighbours. In `direct`, the
 * later font size overrides the scale's.
 */
const styles = StyleSheet.create({
  box: { flexShrink: 1, justifyContent: 'center', height: defaultThumbnailDiameter },
  header: { ...typeScale.lg, fontWeight: '700' },
  direct: { ...typeScale.lg, fontSize: 16 },
});
