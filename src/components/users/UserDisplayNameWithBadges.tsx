/*
 * Renders a display name on one line and decides what a press on it does. A caller's handler wins;
 * otherwise the name links to the profile if the surrounding context allows links to this user. An
 * empty display name is replaced by the short username.
 */
import type { TextStyle } from 'react-native';
import { QuibClickType, useTrackQuibClick } from '@/analytics/quibTracking';
import type { UserRecord } from '@/api/records/UserRecord';
import { Text } from '@/components/text/Text';
import { bodyFontSize, bodyLineHeight, typeScale } from '@/components/theme/typeScale';
import { usePush } from '@/routing/useNavigationMethods';
import { useUserLinkHelpers } from '@/state/UserLinkHelpers';
import { resolveUsernameShort } from '@/utilities/userNames';

/**
 * The keys are the allowed values of DisplayNameStyle; "satisfies" checks the styles without
 * widening those keys to string.
 */
const looks = {
  header: { ...typeScale.lg, fontWeight: '700' },
  direct: { fontSize: 16, lineHeight: 22, letterSpacing: -0.25 },
  base: { fontSize: bodyFontSize, lineHeight: bodyLineHeight, fontWeight: '700' },
} satisfies Record<string, TextStyle>;

export type DisplayNameStyle = keyof typeof looks;

export const UserDisplayNameWithBadges = ({
  user: { zun, username, displayName },
  style = 'base',
  disabled = false,
  onUserPressCallback,
}: {
  user: UserRecord;
  style?: DisplayNameStyle;
  disabled?: boolean;
  onUserPressCallback?: () => void;
}) => {
  const { shouldLinkToUser } = useUserLinkHelpers();
  const trackQuibClick = useTrackQuibClick();
  const push = usePush();
  const openProfile = () => {
    trackQuibClick({ type: QuibClickType.Author });
    push('User', { zun, username });
  };
  // Only openProfile tracks a click, so a caller's handler has to do its own tracking. When press
  // is undefined or disabled is set, the text gets no onPress and loses the link role.
  const press = onUserPressCallback ?? (shouldLinkToUser({ zun }) ? openProfile : undefined);
  return (
    <Text
      numberOfLines={1}
      style={looks[style]}
      accessibilityRole={press && !disabled ? 'link' : 'text'}
      onPress={disabled ? undefined : press}
    >
      {displayName || resolveUsernameShort({ zun, username })}
    </Text>
  );
};
