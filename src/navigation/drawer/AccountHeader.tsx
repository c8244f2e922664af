/*
 * Shows the signed-in user's picture and names at the top of the drawer, next to buttons for the
 * QR code and the settings. It does no navigation itself: each press goes to a callback from the
 * menu, which decides what to open and when to close the drawer.
 */
import { StyleSheet, View } from 'react-native';
import { useGloballyCachedCurrentUser } from '@/account/useGloballyCachedCurrentUser';
import { Press } from '@/components/buttons/Press';
import { Avatar } from '@/components/images/Avatar';
import { HeaderIcon } from '@/components/screen/HeaderIcon';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { resolveUsername } from '@/utilities/userNames';

/**
 * Also the height of both icons, so that they match the picture's height in a row that is aligned
 * to its top.
 */
const pictureDiameter = 48;

const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    paddingLeft: sizes.s4,
    paddingRight: 6,
    paddingTop: sizes.s3,
  },
  person: { flex: 1, gap: 10, paddingBottom: sizes.s3 },
  icon: { height: pictureDiameter },
});

export const AccountHeader = ({
  onProfilePress,
  onQrCodePress,
  onSettingsPress,
}: {
  onProfilePress: () => void;
  onQrCodePress: () => void;
  onSettingsPress: () => void;
}) => {
  const user = useGloballyCachedCurrentUser();
  // Without a cached user the whole header is left out, including the settings button, while the
  // menu links below it stay. A user without a display name gets the username on both lines.
  if (!user) return null;
  return (
    <View style={styles.header}>
      <Press accessibilityHint="Opens your profile" onPress={onProfilePress} style={styles.person}>
        <Avatar pfpUrl={user.pfp?.url} diameter={pictureDiameter} />
        <View>
          <Text2 size="lg" weight="semibold" numberOfLines={1}>
            {user.displayName || resolveUsername(user)}
          </Text2>
          <Text2 size="sm" color="muted" numberOfLines={1}>
            {resolveUsername(user)}
          </Text2>
        </View>
      </Press>
      <HeaderIcon
        name="qr-code-outline"
        label="Profile QR code"
        size={20}
        onPress={onQrCodePress}
        style={styles.icon}
      />
      <HeaderIcon
        name="settings-outline"
        label="Settings"
        size={22}
        onPress={onSettingsPress}
        style={styles.icon}
      />
    </View>
  );
};
