import type { WalletNft } from '@/api/records/Wallet';
import { useWalletNfts } from '@/api/wallet/holdings';
import { FlashList } from '@/components/lists/FlashList';
import { NextPageFooter } from '@/components/lists/NextPageFooter';
import { useEndReached } from '@/components/lists/useEndReached';
import { useRowBoundaries } from '@/components/lists/useRowBoundaries';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { Empty } from '@/components/states/Empty';
import { WalletScreenHeader } from '@/components/wallet/WalletScreenHeader';
import { usePop, usePush } from '@/routing/useNavigationMethods';
import { FirstLoadFailure } from '../FirstLoadFailure';
import { modalInsets } from '../modalInsets';
import { NftItem, NftItemsPlaceholder, SPACING } from './NftItem';

const columns = 3;

const WalletNfts = ({ route }: ScreenProps<'WalletNfts'>) => {
  const { address, collectionId, collectionName } = route.params;
  const push = usePush();
  const pop = usePop();
  const query = useWalletNfts({ params: { address, collectionId } });
  const { flatData, isPending, isError, hasNextPage, fetchNextPage, refetch } = query;
  const nfts = flatData ?? [];
  const { endProps } = useEndReached(nfts, () => hasNextPage && fetchNextPage());
  const rowProps = useRowBoundaries<WalletNft>({
    keyExtractor: nft => `${nft.chainId}:${nft.tokenId}`,
    renderItem: ({ item: nft, index }) => (
      <NftItem
        imageUrl={nft.imageUrl}
        name={nft.name}
        columns={columns}
        index={index}
        onPress={() => push('WalletNftDetails', { nft })}
      />
    ),
  });
  const notice = isError ? (
    <FirstLoadFailure of="your NFTs" retry={refetch} />
  ) : (
    <Empty justify="start" icon="image" message="No NFTs found in this collection" />
  );

  return (
    <>
      <WalletScreenHeader title={collectionName} onBackCallback={() => pop()} />
      <FlashList
        {...rowProps}
        {...endProps}
        data={nfts}
        numColumns={columns}
        onEndReachedThreshold={0.2}
        contentContainerStyle={{ paddingBottom: SPACING }}
        ListEmptyComponent={isPending ? <NftItemsPlaceholder columns={columns} rows={6} /> : notice}
        ListFooterComponent={<NextPageFooter query={query} />}
      />
    </>
  );
};

export const WalletNftsScreen = buildScreen({ name: 'WalletNfts', ...modalInsets }, WalletNfts);
