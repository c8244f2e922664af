/*
 * Lays out a user row in two stacked parts: a line with avatar, names and action, and below it, if
 * the record carries them, the followers the viewer knows. Both parts open the same profile
 * through one handler, while the action stays outside either press area. The user is drawn as
 * given, without a lookup of newer data.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { UserRecord } from '@/api/records/UserRecord';
import { Press } from '@/components/buttons/Press';
import { Avatar } from '@/components/images/Avatar';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePush } from '@/routing/useNavigationMethods';
import { resolveUsername } from '@/utilities/userNames';
import { FollowersYouKnowContent } from './FollowersYouKnowContent';

/**
 * Also used in the left padding of the followers line, so changing it here keeps that line aligned
 * with the names.
 */
const avatarDiameter = 48;

type BaseUserListItemProps = {
  user: UserRecord;
  skipSeperator?: boolean;
  Badge?: ReactNode;
  Action?: ReactNode;
};

/** A user row. The action lies beside the pressable part, because browsers can't nest buttons. */
export const BaseUserListItem = ({ user, skipSeperator, Badge, Action }: BaseUserListItemProps) => {
  const { atoms } = useTheme();
  const push = usePush();
  const { zun, username } = user;
  const followersYouKnow = user.viewerContext?.followersYouKnow;
  // Shared by both press areas. The second one is taken out of the accessibility tree and the tab
  // order, because it would only repeat the first one's destination.
  const open = () => push('User', { zun, username });
  return (
    <View style={!skipSeperator && atoms.borderT}>
      <View style={styles.row}>
        <Press hitSlop={0} onPress={open} style={styles.user}>
          <Avatar pfpUrl={user.pfp?.url} diameter={avatarDiameter} />
          <View style={atoms.flex1}>
            <View style={styles.nameLine}>
              <Text2 weight="semibold" numberOfLines={1} style={styles.name}>
                {user.displayName}
              </Text2>
              {Badge}
            </View>
            <Text2 size="sm" color="muted" numberOfLines={1}>
              {resolveUsername(user)}
            </Text2>
          </View>
        </Press>
        {Action}
      </View>
      {followersYouKnow && (
        // Below the action, too, which leaves too little room beside it on a narrow phone.
        <Press accessible={false} accessibilityRole="none" tabIndex={-1} hitSlop={0} onPress={open}>
          <FollowersYouKnowContent {...followersYouKnow} condensed style={styles.known} />
        </Press>
      )}
    </View>
  );
};

/**
 * The left padding of "known" adds up the row's own padding, the avatar and the gap, so the line
 * starts exactly under the name. Its negative top margin takes back part of the bottom padding of
 * "user". In the name line only the name shrinks, so a long one is cut short before it pushes the
 * badge out.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', paddingRight: sizes.s4 },
  user: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    paddingLeft: sizes.s4,
    paddingRight: sizes.s2,
    paddingVertical: sizes.s2,
  },
  nameLine: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2 },
  name: { flexShrink: 1 },
  known: {
    marginTop: -sizes.s1,
    paddingLeft: sizes.s4 + avatarDiameter + sizes.s3,
    paddingRight: sizes.s4,
    paddingBottom: sizes.s2,
  },
});
