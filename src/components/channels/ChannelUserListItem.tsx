/*
 * Renders one user of a channel with a badge for their relation and an action on the side. The
 * viewer's own role picks the action: an owner or moderator gets the button that opens the manage
 * sheet, and others get a follow button. A caller can put its own `Action` in place of both.
 */
import type { ReactElement } from 'react';
import { StyleSheet } from 'react-native';
import type { ChannelUser, ChannelUserRelation } from '@/api/records/ChannelUser';
import { Press } from '@/components/buttons/Press';
import { Ionicons } from '@/components/glyphs/glyphSets';
import { Badge } from '@/components/quibs/header/Badge';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { BaseUserListItem } from '@/components/users/BaseUserListItem';
import { FollowButtonV2 } from '@/components/users/FollowButton';
import { resolveUsername } from '@/utilities/userNames';
import { useChannelModOrOwner } from './channelRole';
import { useManageChannelUser } from './ManageChannelUser';

/**
 * A relation without an entry gives undefined, and the row then has no badge.
 */
const badges: Partial<Record<ChannelUserRelation, ReactElement>> = {
  owner: <Badge label="Owner" color="primary" size="xs" />,
  moderator: <Badge label="Moderator" color="primary" size="xs" />,
  'pending-moderator': <Badge label="Pending" color="secondary" size="xs" />,
};

const ManageUserKebab = ({ channelUser }: { channelUser: ChannelUser }) => {
  const { colors } = useTheme();
  // Outside a provider this still returns a function, and the error comes only when the button is
  // pressed.
  const { openManageUserBottomSheet } = useManageChannelUser();
  return (
    <Press
      accessibilityLabel={`Manage ${resolveUsername(channelUser.user)}`}
      hitSlop={0}
      onPress={() => openManageUserBottomSheet(channelUser)}
      style={styles.kebab}
    >
      <Ionicons name="ellipsis-horizontal" size={22} color={colors.textDefault} />
    </Press>
  );
};

/**
 * The props that a list hands to its row component. `Action` isn't among them, so a row that needs
 * one wraps `ChannelUserListItem` and passes it there.
 */
export type ChannelUserRowProps = { channelKey: string; channelUser: ChannelUser; skipSeperator?: boolean };

/** Needs a `ManageChannelUserProvider` around its list. */
export const ChannelUserListItem = ({
  channelKey,
  channelUser,
  skipSeperator,
  Action,
}: ChannelUserRowProps & { Action?: ReactElement }) => {
  const { user, relation } = channelUser;
  // The hook runs even when `Action` is given, which keeps the order of hooks the same between
  // renders.
  const defaultAction = useChannelModOrOwner(channelKey) ? (
    <ManageUserKebab channelUser={channelUser} />
  ) : (
    <FollowButtonV2 targetUser={user} size="sm" presentation="list" />
  );
  return (
    <BaseUserListItem
      user={user}
      skipSeperator={skipSeperator}
      Badge={badges[relation]}
      Action={Action ?? defaultAction}
    />
  );
};

const styles = StyleSheet.create({
  kebab: { width: 44, height: 44, marginRight: -sizes.s2, alignItems: 'center', justifyContent: 'center' },
});
