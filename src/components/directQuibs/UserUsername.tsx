import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import { QuibClickType, useTrackQuibClick } from '@/analytics/quibTracking';
import type { UserRecord } from '@/api/records/UserRecord';
import { defaultThumbnailDiameter } from '@/components/images/imageAddresses';
import { Text } from '@/components/text/Text';
import { TextWithPress } from '@/components/text/TextWithPress';
import { bodyFontSize, bodyLineHeight, typeScale } from '@/components/theme/typeScale';
import { usePush } from '@/routing/useNavigationMethods';
import { useUserLinkHelpers } from '@/state/UserLinkHelpers';
import { resolveUsernameShort } from '@/utilities/userNames';

type UserUsernameProps = {
  user: Pick<UserRecord, 'zun' | 'username'>;
  variant?: 'base' | 'header' | 'direct' | 'custom';
  /** Leaves presses to the enclosing row or header. */
  disabled?: boolean;
  /** Replaces opening the user's profile. */
  onUserPressCallback?: () => void;
  customStyle?: StyleProp<TextStyle>;
};

export const UserUsername = ({
  user: { zun, username },
  variant = 'base',
  disabled = false,
  onUserPressCallback,
  customStyle,
}: UserUsernameProps) => {
  const { shouldLinkToUser } = useUserLinkHelpers();
  const trackQuibClick = useTrackQuibClick();
  const push = usePush();
  const openProfile = () => {
    if (!shouldLinkToUser({ zun })) return;
    trackQuibClick({ type: QuibClickType.Author });
    push('User', { zun, username });
  };
  const text = {
    numberOfLines: 1,
    style: variant === 'custom' ? customStyle : styles[variant],
    children: resolveUsernameShort({ zun, username }),
  };
  return (
    <View style={styles.box}>
      {disabled ? (
        <Text {...text} />
      ) : (
        <TextWithPress {...text} onPress={onUserPressCallback ?? openProfile} />
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  box: { flexShrink: 1, justifyContent: 'center', height: defaultThumbnailDiameter },
  base: { fontSize: bodyFontSize, lineHeight: bodyLineHeight, fontWeight: '700' },
  header: { ...typeScale.lg, fontWeight: '700' },
  direct: { ...typeScale.lg, fontSize: 16 },
});
