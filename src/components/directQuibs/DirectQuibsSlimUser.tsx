/*
 * Renders a user as a pressable row: avatar, short name and an optional element at the right. The
 * record passed in is the fallback for the globally cached one, and the result feeds the label,
 * the picture, the name and the default navigation alike.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { UserRecord } from '@/api/records/UserRecord';
import { useGloballyCachedUser } from '@/api/users/users';
import { Press } from '@/components/buttons/Press';
import { Avatar } from '@/components/images/Avatar';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePush } from '@/routing/useNavigationMethods';
import { resolveUsernameShort } from '@/utilities/userNames';
import { UserUsername } from './UserUsername';

type DirectQuibsSlimUserProps = {
  user: UserRecord;
  /** Shown at the right end. */
  userAction?: ReactNode;
  /** Replaces opening the user's profile. */
  onUserPressCallback?: () => void;
  /** Makes the row a checkbox. */
  isSelected?: boolean;
  /** Dims the row and ignores presses. */
  disabled?: boolean;
};

export const DirectQuibsSlimUser = ({
  user: fallback,
  userAction,
  onUserPressCallback,
  isSelected,
  disabled = false,
}: DirectQuibsSlimUserProps) => {
  const { colors, atoms } = useTheme();
  const user = useGloballyCachedUser({ fallback });
  const push = usePush();
  // Leaving out `isSelected` gives a plain button, while false gives an unticked checkbox, so a
  // list for choosing users has to pass false for those not chosen. The row only reports presses;
  // the selection itself belongs to the caller.
  return (
    <Press
      accessibilityRole={isSelected === undefined ? 'button' : 'checkbox'}
      aria-checked={isSelected}
      accessibilityLabel={resolveUsernameShort(user)}
      disabled={disabled}
      onPress={onUserPressCallback ?? (() => push('User', { zun: user.zun, username: user.username }))}
      style={[styles.row, disabled && styles.disabled]}
      pressedStyle={{ backgroundColor: colors.bgHover }}
    >
      <Avatar pfpUrl={user.pfp?.url} diameter={36} />
      <View style={[styles.content, atoms.borderB]}>
        <UserUsername user={user} variant="direct" />
        {userAction}
      </View>
    </Press>
  );
};

/**
 * `content` stretches to the row's full height, so that its bottom border lies on the row's lower
 * edge and begins after the avatar.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    minHeight: 56,
    paddingHorizontal: sizes.s4,
  },
  content: {
    flex: 1,
    alignSelf: 'stretch',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: sizes.s2,
  },
  disabled: { opacity: 0.5 },
});
