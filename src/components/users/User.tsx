/*
 * Draws a user's list row: avatar, names, follow button or a replacement, and optionally the bio.
 * The given user is only a fallback for the globally cached one, from which everything in the row
 * is taken. The row also takes part in a height memory: after layout it reports its height, and on
 * render it asks for a known height to use as its minimum. A press opens the profile unless the
 * caller supplies its own handler.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import type { UserRecord } from '@/api/records/UserRecord';
import { useGloballyCachedUser } from '@/api/users/users';
import { Avatar } from '@/components/images/Avatar';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { keepTaps } from '@/platform/keepTaps';
import { usePush } from '@/routing/useNavigationMethods';
import { useUserHeight } from '@/state/UserHeight';
import { Bio } from './Bio';
import { FollowButton } from './FollowButton';
import { UserDisplayNameUsername } from './UserDisplayNameUsername';
import type { DisplayNameStyle } from './UserDisplayNameWithBadges';

type UserProps = {
  user: UserRecord;
  hideBio?: boolean;
  hideFollowsYou?: boolean;
  /** For callers that apply their own spacing. */
  withNoWrapperStyles?: boolean;
  withNoBorderBottomStyle?: boolean;
  /** Replaces the follow button; `null` renders nothing. */
  userActionOverride?: ReactNode;
  /** Called instead of opening the profile. */
  onUserPressCallback?: () => void;
  displayNameStyle?: DisplayNameStyle;
  followButtonTextForFollowers?: string;
};

/**
 * The first line's minimum height equals that of the names block in a list, so the bio starts no
 * higher when the names are short.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 10 },
  wrapper: { paddingHorizontal: sizes.s4, paddingVertical: 10 },
  column: { flex: 1 },
  firstLine: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    justifyContent: 'space-between',
    gap: sizes.s2,
    minHeight: 48,
  },
  names: { flex: 1 },
});

/** A user's list row. */
export const User = ({
  user: givenUser,
  hideBio = false,
  hideFollowsYou = false,
  withNoWrapperStyles = false,
  withNoBorderBottomStyle = false,
  userActionOverride,
  onUserPressCallback,
  displayNameStyle,
  followButtonTextForFollowers = 'Follow',
}: UserProps) => {
  const { atoms } = useTheme();
  const user = useGloballyCachedUser({ fallback: givenUser });
  const { zun, username, pfp, profile, viewerContext } = user;
  const { getUserHeight, setUserHeight } = useUserHeight();
  const push = usePush();

  // False for a hidden bio and for a missing or empty one alike. It decides both whether Bio is
  // rendered and which height is asked for, so the two can't disagree.
  const showsBio = !hideBio && !!profile?.bio?.text;
  const followsViewer = !!viewerContext?.followedBy;
  // The same description is used to report a height and to ask for one. It holds what makes rows
  // differ in height, such as the bio or the "Follows you" pill; a new prop that affects the
  // height belongs here too, or rows of different heights would share one description.
  const measured = {
    zun,
    hasAndShowsBio: showsBio,
    hideFollowsYou,
    isFollowingViewer: followsViewer,
    withNoWrapperStyles,
  };
  // An undefined followText lets FollowButton use its own default, so the custom text appears only
  // for users who follow the viewer. The element is left unused if the caller passes an override.
  const followButton = (
    <FollowButton
      followee={user}
      isViewerFollowing={viewerContext?.following}
      followText={followsViewer ? followButtonTextForFollowers : undefined}
    />
  );
  // The name inside can be a press target of its own, so onUserPressCallback goes to it as well as
  // to the row. Otherwise a tap on the name could open the profile instead of calling the handler.
  return (
    <Pressable
      onPress={onUserPressCallback ?? (() => push('User', { zun, username }))}
      onLayout={event => setUserHeight(measured, event.nativeEvent.layout.height)}
      style={({ pressed }) => [
        styles.row,
        !withNoWrapperStyles && styles.wrapper,
        !withNoBorderBottomStyle && atoms.borderB,
        { minHeight: getUserHeight(measured) },
        pressed && atoms.opacity75,
      ]}
    >
      <Avatar pfpUrl={pfp?.url} />
      <View style={styles.column}>
        <View style={styles.firstLine}>
          <View style={styles.names}>
            <UserDisplayNameUsername
              user={user}
              hideFollowsYou={hideFollowsYou}
              isFollowingViewer={followsViewer}
              style={displayNameStyle}
              onUserPressCallback={onUserPressCallback}
            />
          </View>
          {userActionOverride === undefined ? followButton : userActionOverride}
        </View>
        {showsBio && <Bio user={user} {...keepTaps} />}
      </View>
    </Pressable>
  );
};
