/*
 * Lists the followed users whom the viewer hasn't replied to or reacted to, with a button to
 * unfollow them. A single query supplies the rows, the list's loading state and the
 * pull-to-refresh.
 */
import { StyleSheet, View } from 'react-native';
import {
  buildLeastInteractedWithFollowingKey,
  useLeastInteractedWithFollowingWithRefreshOnMount,
} from '@/api/users/followLists';
import { usePullToRefreshInfiniteFirstPageOnly } from '@/components/lists/usePullToRefreshInfiniteFirstPageOnly';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { UserList } from '@/components/users/UserList';
import { UnfollowLeastInteractedWithFollowingButton } from './UnfollowLeastInteractedWithFollowingButton';

/**
 * Takes no props, so it can serve both as the list's header component and as a plain element for
 * the empty state.
 */
const Header = () => {
  const { atoms } = useTheme();
  return (
    <View style={[styles.header, atoms.borderB]}>
      <Text2 color="muted" style={atoms.flex1}>
        Users you haven't replied to or reacted to.
      </Text2>
      <UnfollowLeastInteractedWithFollowingButton />
    </View>
  );
};

const LeastInteractedWithFollowingScreenContent = () => {
  const query = useLeastInteractedWithFollowingWithRefreshOnMount();
  // The key must be that of the query above, since `refetch` belongs to that query and both are
  // handed over as a pair.
  const { refreshControl } = usePullToRefreshInfiniteFirstPageOnly(
    buildLeastInteractedWithFollowingKey(),
    query.refetch,
  );
  // `flatData` may be undefined, in which case the list gets no items. The header is passed twice
  // so that its explanation is also there when no users are left to show.
  return (
    <UserList
      name="LeastInteractedWithFollowingScreen"
      items={query.flatData ?? []}
      query={query}
      refreshControl={refreshControl}
      ListHeaderComponent={Header}
      empty={<Header />}
    />
  );
};

export const LeastInteractedWithFollowingScreen = buildScreen(
  { name: 'LeastInteractedWithFollowing' },
  LeastInteractedWithFollowingScreenContent,
);

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3, padding: sizes.s4 },
});
