/*
 * Renders one person in a conversation's member list, with a main area that opens the profile and,
 * where allowed, a separate button that hands the user to the parent. The row takes a ListedMember
 * as prepared by detailsMembers and swaps its user for the globally cached one. The viewer flag
 * and the standing then decide which badges show and whether the manage button appears.
 */
import { StyleSheet, View } from 'react-native';
import type { UserRecord } from '@/api/records/UserRecord';
import { useGloballyCachedUser } from '@/api/users/users';
import { Press } from '@/components/buttons/Press';
import { Ionicons } from '@/components/glyphs/glyphSets';
import { Avatar } from '@/components/images/Avatar';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePush } from '@/routing/useNavigationMethods';
import { resolveUsername, resolveUsernameShort } from '@/utilities/userNames';
import type { ListedMember } from './details';

type MemberRowProps = ListedMember & {
  /** Given to admins only. */
  onPressMember?: (user: UserRecord) => void;
};

/**
 * Has no entry for 'member', so a lookup must first rule that standing out, as the row does before
 * it reads a label.
 */
const labels = { admin: 'Admin', invited: 'Invited' };

export const DirectQuibsConversationDetailsMemberRow = ({
  user: fallback,
  isViewer,
  standing,
  onPressMember,
}: MemberRowProps) => {
  const { colors, atoms } = useTheme();
  // The listed user is the fallback for the cache. The name, the avatar, the profile link and the
  // user given to onPressMember all come from this one value, so they agree with each other.
  const user = useGloballyCachedUser({ fallback });
  const push = usePush();
  // Needs the callback, somebody other than the viewer, and a person who has already joined. An
  // invited user seen by an admin gives false, so the button is left out and the main area takes
  // the right padding instead.
  const hasActions = onPressMember && !isViewer && standing !== 'invited';
  return (
    <View testID="member-row" style={styles.row}>
      <Press
        onPress={() => push('User', { zun: user.zun, username: user.username })}
        style={[styles.member, !hasActions && styles.toEdge]}
      >
        <Avatar pfpUrl={user.pfp?.url} diameter={48} />
        <View style={atoms.flex1}>
          {!!user.displayName && (
            <Text2 weight="semibold" numberOfLines={1}>
              {user.displayName}
            </Text2>
          )}
          <Text2 size="sm" color="muted" numberOfLines={1}>
            {resolveUsername(user)}
          </Text2>
        </View>
        {isViewer && (
          <View style={[styles.pill, { backgroundColor: colors.bgMuted }]}>
            <Text2 size="xs" color="muted" weight="medium">
              Me
            </Text2>
          </View>
        )}
        {standing !== 'member' && (
          <Text2 size="sm" color="muted">
            {labels[standing]}
          </Text2>
        )}
      </Press>
      {hasActions && (
        <Press
          accessibilityLabel={`Manage ${resolveUsernameShort(user)}`}
          onPress={() => onPressMember(user)}
          style={styles.more}
        >
          <Ionicons name="ellipsis-horizontal" size={16} color={colors.textFaint} />
        </Press>
      )}
    </View>
  );
};

/**
 * Shared by the main area and the manage button, so both press targets are equally tall, and
 * exported for code that needs the row's height.
 */
export const memberRowHeight = 64;

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  member: {
    flex: 1,
    height: memberRowHeight,
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    paddingLeft: sizes.s4,
  },
  toEdge: { paddingRight: sizes.s4 },
  pill: { paddingHorizontal: sizes.s2, paddingVertical: 2, borderRadius: 10 },
  more: { width: 48, height: memberRowHeight, alignItems: 'center', justifyContent: 'center' },
});
