/*
 * Shows the current user's avatar as a menu button and ties its opacity to the drawer's progress.
 * It has to render inside a drawer navigator, where that progress exists.
 */
import { useDrawerProgress } from '@react-navigation/drawer';
import Animated, { clamp, useAnimatedStyle } from 'react-native-reanimated';
import { useGloballyCachedCurrentUser } from '@/account/useGloballyCachedCurrentUser';
import { Press } from '@/components/buttons/Press';
import { Avatar } from '@/components/images/Avatar';
import { hitSlop } from '@/components/theme/hitSlop';
import { useOpenDrawer } from '@/routing/drawerOpener';

export const avatarDiameter = 30;

/** The user's avatar at the left of a top bar. Opens the drawer, and fades out as it opens. */
export const DrawerAvatar = () => {
  const user = useGloballyCachedCurrentUser();
  const openDrawer = useOpenDrawer();
  const progress = useDrawerProgress();
  // Doubling delays the fade until the drawer is half open: a progress of 0.25 gives 1.5, clamped
  // to 1, while 0.75 gives 0.5.
  const fading = useAnimatedStyle(() => ({ opacity: clamp(2 * (1 - progress.value), 0, 1) }));
  return (
    <Animated.View style={fading}>
      <Press accessibilityLabel="Open menu" onPress={openDrawer} hitSlop={hitSlop}>
        <Avatar pfpUrl={user?.pfp?.url} diameter={avatarDiameter} />
      </Press>
    </Animated.View>
  );
};
