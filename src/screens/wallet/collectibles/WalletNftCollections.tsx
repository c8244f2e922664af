import { View } from 'react-native';
import { useWalletNftCollections } from '@/api/wallet/holdings';
import { usePullToRefreshInfinite } from '@/components/lists/usePullToRefreshInfinite';
import { Empty } from '@/components/states/Empty';
import { CollapsibleTabsList } from '@/components/tabs/collapsibleLists';
import { trackError } from '@/errors/trackError';
import { usePush } from '@/routing/useNavigationMethods';
import { FirstLoadFailure } from '../FirstLoadFailure';
import { NftItem, NftItemsPlaceholder, SPACING } from './NftItem';

const columns = 2;

export const WalletNftCollections = ({ address }: { address: string }) => {
  const push = usePush();
  const { data, isPending, isError, refetch } = useWalletNftCollections({ params: { address } });
  const { refreshControl } = usePullToRefreshInfinite({
    refetch: () => refetch({ throwOnError: true }).catch(trackError),
  });
  const notice = isError ? (
    <FirstLoadFailure of="your collections" retry={refetch} />
  ) : (
    <Empty justify="start" icon="image" message="No NFT collections found" />
  );

  return (
    <CollapsibleTabsList
      data={data?.collections}
      numColumns={columns}
      keyExtractor={collection => collection.collectionId}
      renderItem={({ item: { collectionId, name, iconUrl }, index }) => (
        <NftItem
          imageUrl={iconUrl}
          name={name}
          columns={columns}
          index={index}
          onPress={() => push('WalletNfts', { address, collectionId, collectionName: name })}
        />
      )}
      refreshControl={refreshControl}
      ListEmptyComponent={isPending ? <NftItemsPlaceholder /> : notice}
      ListFooterComponent={<View style={{ height: SPACING }} />}
    />
  );
};
