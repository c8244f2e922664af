/*
 * Shows a card for one user, picked by `zun`: picture, name, counts, bio, followers the viewer
 * knows and a follow button. The card reads `.data` straight away with no loading branch, so it
 * has to be rendered under a Suspense boundary. The exported fallback is the counterpart for that
 * boundary: it draws gradient blocks in the same centred column until the data is there.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import Animated, { FadeIn } from 'react-native-reanimated';
import { useFollowersYouKnow } from '@/api/users/followLists';
import { useGloballyCachedUser, useUser } from '@/api/users/users';
import { useTapGuard } from '@/components/buttons/useTapGuard';
import { Avatar } from '@/components/images/Avatar';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { FollowButtonV2 } from '@/components/users/FollowButton';
import { FollowersYouKnowContent } from '@/components/users/FollowersYouKnowContent';
import { formatShorthandNumber } from '@/utilities/numbers';
import { toOneLine } from '@/utilities/text';
import { resolveUsernameShort } from '@/utilities/userNames';

/**
 * An undefined count renders nothing, while a count of 0 still gets its text, because the test is
 * against undefined and not for truthiness.
 */
const Count = ({ count, noun }: { count?: number; noun: string }) =>
  count !== undefined && (
    <Text2 size="sm" color="muted">
      <Text2 size="sm" color="muted" weight="semibold">
        {formatShorthandNumber(count)}
      </Text2>
      {` ${noun}`}
    </Text2>
  );

export const ViewProfileBottomSheet = ({ zun }: { zun: number }) => {
  // The fetched user is only the fallback for the globally cached one. Everything below, the
  // follow button included, works from the result of this lookup and not from the response itself.
  const user = useGloballyCachedUser({ fallback: useUser({ zun }).data.result.user });
  // A missing first page or result falls back to `{}`, and the defaults then give an empty list
  // and a total of 0. Three users are asked for, so the first page is enough.
  const { users = [], totalCount = 0 } = useFollowersYouKnow({ zun, limit: 3 }).data.pages[0]?.result ?? {};
  const bio = user.profile?.bio?.text;
  const guard = useTapGuard();
  return (
    <BottomSheetContentContainer>
      <Animated.View entering={FadeIn.duration(300)} style={styles.column}>
        <Avatar pfpUrl={user.pfp?.url} diameter={72} shouldFadeIn={false} />
        <Text2 role="heading" size="2xl" weight="semibold" numberOfLines={1}>
          {resolveUsernameShort(user)}
        </Text2>
        <View style={styles.counts}>
          <Count count={user.followerCount} noun={user.followerCount === 1 ? 'follower' : 'followers'} />
          <Count count={user.followingCount} noun="following" />
        </View>
        {!!bio && (
          <Text2 color="muted" align="center" numberOfLines={2}>
            {toOneLine(bio)}
          </Text2>
        )}
        <FollowersYouKnowContent users={users} totalCount={totalCount} condensed size="sm" />
        <View style={styles.follow}>
          <FollowButtonV2 targetUser={user} guard={guard} />
        </View>
      </Animated.View>
    </BottomSheetContentContainer>
  );
};

/**
 * The props are themselves the style, so `width={72}` sets a style width. The spread comes after
 * the default radius of 8, which lets a caller override it: 36 on a 72 by 72 block makes a circle,
 * and the other blocks keep 8.
 */
const Placeholder = (style: ViewStyle) => {
  const { colors } = useTheme();
  return (
    <LinearGradient
      colors={[colors.bgMuted, colors.bgFaint]}
      start={{ x: 0, y: 0 }}
      end={{ x: 1, y: 1 }}
      style={{ borderRadius: 8, ...style }}
    />
  );
};

/**
 * The first block has the avatar's diameter of 72, so the picture takes the place of a circle of
 * its own size.
 */
export const ViewProfileBottomSheetSuspenseFallback = () => (
  <BottomSheetContentContainer style={styles.column}>
    <Placeholder width={72} height={72} borderRadius={36} />
    <Placeholder width="60%" height={28} />
    <Placeholder width="80%" height={18} />
    <Placeholder width="100%" height={48} marginTop={90} />
  </BottomSheetContentContainer>
);

const styles = StyleSheet.create({
  column: { alignItems: 'center', gap: 10 },
  counts: { flexDirection: 'row', gap: sizes.s2 },
  follow: { alignSelf: 'stretch', marginTop: sizes.s2 },
});
