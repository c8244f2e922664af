/*
 * Stacks a user's display name over the username and places a "Follows you" pill next to or below
 * the username. In lists the position depends on the length of the username; in a profile header
 * the pill stays in the username's line and wraps if it has to. The display name handles its own
 * presses, and this component just passes the related props through.
 */
import { StyleSheet, View } from 'react-native';
import { useCurrentUser } from '@/account/signedIn';
import type { UserRecord } from '@/api/records/UserRecord';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { resolveUsername } from '@/utilities/userNames';
import { type DisplayNameStyle, UserDisplayNameWithBadges } from './UserDisplayNameWithBadges';

const styles = StyleSheet.create({
  block: { flexShrink: 1 },
  names: { flexShrink: 1, justifyContent: 'center' },
  inList: { minHeight: 48 },
  // On a narrow screen the pill moves down rather than cutting the username short.
  handle: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 6, rowGap: 2 },
  handleText: { flexShrink: 1 },
  underHeader: { marginBottom: sizes.s1 },
  pill: {
    minWidth: 72,
    minHeight: 18,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: sizes.s1,
  },
  pillBelow: { alignSelf: 'flex-start', marginTop: 2 },
});

/**
 * When below, the pill is aligned to the start, because a column would otherwise stretch it to the
 * full width.
 */
const FollowsYouPill = ({ isBelow = false }) => {
  const { colors, atoms } = useTheme();
  return (
    <View
      style={[
        styles.pill,
        isBelow && styles.pillBelow,
        atoms.roundedSm,
        atoms.border,
        { borderColor: colors.borderFollowsYouPill, backgroundColor: colors.bgFollowsYouPill },
      ]}
    >
      <Text2 size="2xs" color="muted" numberOfLines={1}>
        Follows you
      </Text2>
    </View>
  );
};

/**
 * In characters of the raw username: one with 10 keeps the pill beside it, one with 11 moves it
 * below. A user without a username counts as 0 and keeps it beside.
 */
const maxLengthBesidePill = 10;

export const UserDisplayNameUsername = ({
  user,
  headerSizing = false,
  hideFollowsYou = false,
  isFollowingViewer = false,
  disabled,
  style,
  onUserPressCallback,
}: {
  user: UserRecord;
  /** For a profile header, whose height is not fixed. */
  headerSizing?: boolean;
  hideFollowsYou?: boolean;
  isFollowingViewer?: boolean;
  /** Leaves presses on the name to the enclosing row. */
  disabled?: boolean;
  style?: DisplayNameStyle;
  onUserPressCallback?: () => void;
}) => {
  const viewer = useCurrentUser();
  // Viewers don't get the pill on their own entry, whatever isFollowingViewer says.
  const followsViewer = isFollowingViewer && !hideFollowsYou && viewer?.zun !== user.zun;
  const isBelow = !headerSizing && (user.username?.length ?? 0) > maxLengthBesidePill;
  // The lower pill lies outside the block with the minimum height. The name and username therefore
  // stay centred within their 48, at the same place as in rows without a pill, and the pill adds
  // its height underneath.
  return (
    <View style={styles.block}>
      <View style={[styles.names, !headerSizing && styles.inList]}>
        <UserDisplayNameWithBadges
          user={user}
          style={style}
          disabled={disabled}
          onUserPressCallback={onUserPressCallback}
        />
        <View style={[styles.handle, headerSizing && styles.underHeader]}>
          <Text2 color="muted" numberOfLines={1} style={styles.handleText}>
            {resolveUsername(user)}
          </Text2>
          {followsViewer && !isBelow && <FollowsYouPill />}
        </View>
      </View>
      {followsViewer && isBelow && <FollowsYouPill isBelow />}
    </View>
  );
};
