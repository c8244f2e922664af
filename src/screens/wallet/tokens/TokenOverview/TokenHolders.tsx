import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import type { TokenInfo } from '@/api/records/TokenInfo';
import { useGloballyCachedUser } from '@/api/users/users';
import { useTokenHolders } from '@/api/wallet/tokens';
import { Press } from '@/components/buttons/Press';
import { Avatar } from '@/components/images/Avatar';
import { FlashList } from '@/components/lists/FlashList';
import { usePagedListProps } from '@/components/lists/PagedList';
import { Empty } from '@/components/states/Empty';
import { SkeletonPlaceholder } from '@/components/states/SkeletonPlaceholder';
import { TextPlaceholder } from '@/components/states/TextPlaceholder';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { usePush } from '@/routing/useNavigationMethods';
import { formatEthAddress } from '@/utilities/text';
import { resolveUsernameShort } from '@/utilities/userNames';
import { FirstLoadFailure } from '../../FirstLoadFailure';
import { holderTexts, type ListedHolder, listedHolders } from '../figures';

const TokenHolder = ({ token, holder }: { token: TokenInfo; holder: ListedHolder }) => {
  const push = usePush();
  const user = useGloballyCachedUser({ fallback: holder.user });
  const { value, amount } = holderTexts(token, holder.quantity);
  return (
    <Press
      accessibilityRole="link"
      hitSlop={0}
      style={styles.row}
      onPress={() => push('User', { username: user.username, zun: user.zun })}
    >
      <Avatar pfpUrl={user.pfp?.url} diameter={48} allowFollowingUser={user} />
      <View style={styles.words}>
        <Text2 weight="semibold" numberOfLines={1}>
          {resolveUsernameShort(user)}
        </Text2>
        <Text2 size="sm" color="muted" numberOfLines={1}>
          {formatEthAddress(holder.address)}
        </Text2>
      </View>
      <View style={styles.figures}>
        {!!value && <Text2 weight="semibold">{value}</Text2>}
        <Text2 size="sm" color="muted">
          {amount}
        </Text2>
      </View>
    </Press>
  );
};

const TokenHoldersListPlaceholder = () => (
  <View role="progressbar" aria-label="Loading holders">
    {[...Array(5).keys()].map(row => (
      <View key={row} style={styles.row}>
        <SkeletonPlaceholder style={styles.avatar} />
        <View style={styles.words}>
          <TextPlaceholder width={74} />
        </View>
        <View style={[styles.figures, { gap: sizes.s1 }]}>
          <TextPlaceholder width={74} />
          <TextPlaceholder width={74} size="sm" />
        </View>
      </View>
    ))}
  </View>
);

export const TokenHolders = ({
  token,
  ListHeaderComponent,
}: {
  token: TokenInfo;
  ListHeaderComponent: ReactElement;
}) => {
  const holders = useTokenHolders({ chain: token.chain, ca: token.ca });
  const listProps = usePagedListProps({
    name: 'TokenHolders',
    items: listedHolders(token, holders.flatData),
    renderItem: ({ item }) => <TokenHolder token={token} holder={item} />,
    keyExtractor: ({ address }) => address,
    emptyMessage: '',
    // An empty list is at its end, and must not retry a failed first page by itself.
    query: { ...holders, fetchNextPage: () => holders.hasNextPage && holders.fetchNextPage() },
    onEndReachedThreshold: 0.2,
    ListHeaderComponent,
    ListEmptyComponent: holders.isFetching ? (
      <TokenHoldersListPlaceholder />
    ) : holders.isError ? (
      <FirstLoadFailure of="token holders" retry={holders.refetch} />
    ) : (
      <Empty justify="start" icon="people" message="No token holders on Vellomire yet." />
    ),
  });
  return <FlashList {...listProps} />;
};

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    paddingHorizontal: sizes.s4,
    paddingVertical: sizes.s2,
  },
  avatar: { width: 48, height: 48, borderRadius: 24 },
  words: { flex: 1 },
  figures: { alignItems: 'flex-end' },
});
