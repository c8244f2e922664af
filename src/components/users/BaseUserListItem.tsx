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
  return (
    <View style={[styles.row, !skipSeperator && atoms.borderT]}>
      <Press hitSlop={0} onPress={() => push('User', { zun, username })} style={styles.user}>
        <Avatar pfpUrl={user.pfp?.url} diameter={48} />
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
          {followersYouKnow && (
            <FollowersYouKnowContent {...followersYouKnow} condensed style={styles.known} />
          )}
        </View>
      </Press>
      {Action}
    </View>
  );
};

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
  known: { marginTop: 10 },
});
