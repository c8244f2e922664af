/*
 * Reads what a wallet owns and has done. Positions, portfolio and NFT collections are single
 * records, while activity and NFTs are lists loaded page by page. Each family joins a cache key, a
 * request and a check that the expected field is in the answer, and the exported hooks are thin
 * wrappers around it. The two paged lists also share the page size and the rule for where a list
 * ends.
 */
import { type FamilyTools, pagedFamily, recordFamily } from '@/api/cache/family';
import { getNextPageCursor, type PagedResponse } from '@/api/cache/pages';
import { compactQueryKey } from '@/api/cache/queryKey';
import { requireResult } from '@/api/client/requireResult';
import type { ActivityEntry, WalletNft } from '@/api/records/Wallet';

type Owner = { address: string };
/** `provider` picks the backend's data source, and is not part of the key. */
type HoldingsParameters = Owner & { provider?: string };
type CollectionParameters = Owner & { collectionId: string };
type Reader<Parameters> = { params: Parameters; staleTime?: number; enabled?: boolean };

const pageSize = 100;
const listOptions = { staleTime: 30_000 };
/**
 * Used as the family's default and again as the default of the query hook, so the two agree.
 */
const positionsStaleTime = 5_000;

/** The last page of these lists has the cursor of an empty object: "{}" in base64. */
const nextCursorOf = (page: PagedResponse) => {
  // Undefined means that there is no further page. Passing the final cursor on would make the list
  // request one more page.
  const cursor = getNextPageCursor(page);
  return cursor === 'e30' ? undefined : cursor;
};

const positions = recordFamily({
  // Readers of one address share an entry whatever provider they name, although the request still
  // carries it.
  key: ({ address }: Partial<HoldingsParameters>) => compactQueryKey(['walletPositions', address]),
  fetch: async ({ apiClient }: FamilyTools, parameters: HoldingsParameters) =>
    requireResult('getWalletPositions', await apiClient.getWalletPositions(parameters), 'positions').result,
  options: { staleTime: positionsStaleTime, gcTime: 86_400_000 },
});

export const { useFetch: useFetchWalletPositions, useInvalidate: useInvalidateWalletPositions } = positions;

const { use: usePositions, useNonSuspense: useNonSuspensePositions } = positions;

export const useWalletPositions = ({ params }: { params: HoldingsParameters }) => usePositions(params);

/**
 * The caller's stale time applies to this reader, for instance 0 to treat cached positions as
 * outdated at once.
 */
export const useWalletPositionsQuery = ({
  params,
  staleTime = positionsStaleTime,
  enabled = true,
}: Reader<HoldingsParameters>) => useNonSuspensePositions(params, { staleTime, enabled });

const portfolio = recordFamily({
  key: ({ address }: Partial<HoldingsParameters>) => compactQueryKey(['walletPortfolio', address]),
  fetch: async ({ apiClient }: FamilyTools, parameters: HoldingsParameters) =>
    requireResult('getWalletPortfolio', await apiClient.getWalletPortfolio(parameters), 'totalBalance')
      .result,
});

export const { useFetch: useFetchWalletPortfolio, useInvalidate: useInvalidateWalletPortfolio } = portfolio;

const { useNonSuspense: usePortfolio } = portfolio;

/**
 * Passes on just the options the caller gave and sets no stale time of its own, unlike the
 * positions above.
 */
export const useWalletPortfolioQuery = ({ params, ...options }: Reader<HoldingsParameters>) =>
  usePortfolio(params, options);

const activity = pagedFamily({
  key: ({ address }: Partial<Owner>) => compactQueryKey(['walletActivity', address]),
  // Returns the whole response rather than its result, because the cursor of the next page stands
  // beside the result and nextCursorOf needs it.
  fetch: async ({ apiClient }: FamilyTools, { address }: Owner, cursor) =>
    requireResult(
      'getWalletActivity',
      await apiClient.getWalletActivity({ cursor, address, limit: pageSize }),
      'activity',
    ),
  itemsOf: page => page.result.activity,
  // The chain belongs to the id, so the same hash on two chains stays two entries: hash 0xab on
  // chain 1 becomes "1:0xab".
  idOf: ({ transaction }: ActivityEntry) => `${transaction?.chainId}:${transaction?.txHash}`,
  nextCursorOf,
  options: listOptions,
});

export const { useInvalidate: useInvalidateWalletActivity } = activity;

const { useNonSuspense: useActivity } = activity;

export const useWalletActivity = ({ params }: { params: Owner }) => useActivity(params);

const collections = recordFamily({
  // The key holds just the address, so an invalidation by address would cover the whole set of
  // collections.
  key: ({ address }: Partial<Owner>) => compactQueryKey(['walletNftCollections', address]),
  fetch: async ({ apiClient }: FamilyTools, parameters: Owner) =>
    requireResult(
      'getWalletNftCollections',
      await apiClient.getWalletNftCollections(parameters),
      'collections',
    ).result,
  options: listOptions,
});

const { useNonSuspense: useCollections } = collections;

export const useWalletNftCollections = ({ params }: { params: Owner }) => useCollections(params);

const nfts = pagedFamily({
  // The collection is part of the key, so two collections of one owner page independently of each
  // other.
  key: ({ address, collectionId }: Partial<CollectionParameters>) =>
    compactQueryKey(['walletNfts', address, collectionId]),
  fetch: async ({ apiClient }: FamilyTools, parameters: CollectionParameters, cursor) =>
    requireResult(
      'getWalletNfts',
      await apiClient.getWalletNfts({ ...parameters, cursor, limit: pageSize }),
      'nfts',
    ),
  itemsOf: page => page.result.nfts,
  // The token id is enough here, because a list covers a single collection.
  idOf: (nft: WalletNft) => nft.tokenId,
  nextCursorOf,
  options: listOptions,
});

const { useNonSuspense: useNfts } = nfts;

export const useWalletNfts = ({ params }: { params: CollectionParameters }) => useNfts(params);
