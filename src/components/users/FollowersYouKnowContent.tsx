/*
 * Shows avatars and a line of text for the followers a viewer knows, in one of two forms. The
 * condensed form gives only a count and is never pressable itself; the full form names the users
 * and becomes a press area if it gets onPress. The users may be just a few of those that
 * totalCount counts, so the text relies on both.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import type { UserRecord } from '@/api/records/UserRecord';
import { Press } from '@/components/buttons/Press';
import { Avatar } from '@/components/images/Avatar';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import type { TextSize } from '@/components/theme/typeScale';
import { formatShorthandNumber } from '@/utilities/numbers';
import { resolveUsername } from '@/utilities/userNames';

type Followers = { users: readonly Pick<UserRecord, 'zun' | 'username' | 'pfp'>[]; totalCount: number };

type FollowersYouKnowContentProps = Followers & {
  /** Ignored in the condensed form. */
  onPress?: () => unknown;
  style?: StyleProp<ViewStyle>;
  condensed?: boolean;
  /** The text size of the condensed form. */
  size?: TextSize;
};

/**
 * Shortens large counts and picks singular or plural: 1 gives "1 follower you know", 1200 gives
 * "1.2K followers you know".
 */
const countText = (count: number) =>
  `${formatShorthandNumber(count)} ${count > 1 ? 'followers' : 'follower'} you know`;

/**
 * The names come from the users given, and the rest of the total is added as a number: two users
 * out of 5 leave 3 others. A total at or below the number of names adds nothing. Without users,
 * the sentence falls back to the count alone.
 */
const namesText = ({ users, totalCount }: Followers) => {
  if (!users.length) return `Followed by ${countText(totalCount)}`;
  const others = totalCount - users.length;
  return `Followed by ${users.map(resolveUsername).join(', ')}${others > 0 ? ` and ${others} others you know` : ''}`;
};

/**
 * Every avatar but the first is pulled left over the one before it. Two avatars of 36 with an
 * overlap of 7.2 take up 64.8.
 */
const Avatars = ({
  users,
  diameter,
  overlap,
}: Pick<Followers, 'users'> & { diameter: number; overlap: number }) => (
  <View style={styles.avatars}>
    {users.map(({ zun, pfp }, index) => (
      <Avatar key={zun} pfpUrl={pfp?.url} diameter={diameter} style={index > 0 && { marginLeft: -overlap }} />
    ))}
  </View>
);

/** The people the viewer follows who also follow a user. */
export const FollowersYouKnowContent = ({
  users,
  totalCount,
  onPress,
  style,
  condensed = false,
  size = 'xs',
}: FollowersYouKnowContentProps) => {
  // The total decides, not the list: with 0 nothing is rendered, even if users were given.
  if (totalCount === 0) return null;
  if (condensed) {
    return (
      <View style={[styles.condensed, style]}>
        <Avatars users={users} diameter={size === 'xs' ? 16 : 20} overlap={6} />
        <Text2 size={size} color="muted" numberOfLines={1} style={styles.text}>
          {countText(totalCount)}
        </Text2>
      </View>
    );
  }
  const content = (
    <>
      <Avatars users={users} diameter={36} overlap={7.2} />
      <Text2 size="sm" color="muted" style={styles.text}>
        {namesText({ users, totalCount })}
      </Text2>
    </>
  );
  if (!onPress) return <View style={[styles.full, style]}>{content}</View>;
  return (
    <Press onPress={onPress} style={[styles.full, style]} pressedStyle={styles.pressed}>
      {content}
    </Press>
  );
};

const styles = StyleSheet.create({
  full: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3, minHeight: 36 },
  condensed: { flexDirection: 'row', alignItems: 'center', gap: sizes.s1 },
  avatars: { flexDirection: 'row' },
  text: { flexShrink: 1 },
  pressed: { opacity: 0.65 },
});
