import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { UserRecord } from '@/api/records/UserRecord';
import { Press } from '@/components/buttons/Press';
import { Avatar } from '@/components/images/Avatar';
import { AvatarWithGradientBorder } from '@/components/images/AvatarWithGradientBorder';
import { useLightBox } from '@/components/lightBox/LightBox';
import { useTheme } from '@/components/theme/ThemeProvider';
import { EarlyAdopterDetailsBottomSheet, SproutIcon } from './EarlyAdopterDetailsBottomSheet';

const diameter = 56;

const EarlyWalletAdopterBadge = () => {
  const { colors, atoms } = useTheme();
  const [isOpen, setIsOpen] = useState(false);
  return (
    <>
      <Press
        accessibilityLabel="Early Adopter"
        onPress={() => setIsOpen(true)}
        style={[styles.badge, { backgroundColor: colors.bgAction, borderColor: colors.bgAppStart }]}
        pressedStyle={atoms.opacity75}
      >
        <SproutIcon size={14} color={colors.textLight} />
      </Press>
      {isOpen && <EarlyAdopterDetailsBottomSheet onDismiss={() => setIsOpen(false)} />}
    </>
  );
};

export const ProfileAvatar = ({ user: { zun, pfp, profile } }: { user: UserRecord }) => {
  const { atoms } = useTheme();
  const { presentLightBox } = useLightBox();
  const { trackEvent } = useAnalytics();
  const pfpUrl = pfp?.url;
  const isEarlyAdopter = !!profile?.earlyWalletAdopter;
  const expand = () => {
    if (!pfpUrl) return;
    trackEvent(SharedAmpEvent.ExpandPfp, { profile_zun: zun });
    presentLightBox({ images: [pfpUrl], initialIndex: 0 });
  };
  return (
    <View>
      <Press
        accessibilityLabel="Profile picture"
        disabled={!pfpUrl}
        hitSlop={0}
        onPress={expand}
        pressedStyle={atoms.opacity75}
      >
        {isEarlyAdopter ? (
          <AvatarWithGradientBorder pfpUrl={pfpUrl} diameter={diameter} blockAnimated={false} />
        ) : (
          <Avatar pfpUrl={pfpUrl} diameter={diameter} />
        )}
      </Press>
      {isEarlyAdopter && <EarlyWalletAdopterBadge />}
    </View>
  );
};

const styles = StyleSheet.create({
  badge: {
    position: 'absolute',
    right: -4,
    bottom: -2,
    width: 24,
    height: 24,
    borderRadius: 12,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
