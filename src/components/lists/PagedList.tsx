import { FlashList, type FlashListProps, type FlashListRef } from '@shopify/flash-list';
import type { Ref } from 'react';
import { Empty } from '@/components/states/Empty';
import { onEndReachedThreshold } from './endReachedThresholds';
import { useCommonFlatListExtraData } from './useCommonFlatListExtraData';
import { useReportErrorOnDuplicateKeys } from './useReportErrorOnDuplicateKeys';

type PagedListProps<Item> = Pick<FlashListProps<Item>, 'renderItem' | 'refreshControl'> & {
  ref?: Ref<FlashListRef<Item>>;
  /** What reports call the list. */
  name: string;
  items: readonly Item[];
  keyExtractor: (item: Item, index: number) => string;
  emptyMessage: string;
  refetch: () => unknown;
  fetchNextPage: () => unknown;
};

/** Records that come page by page as the end comes near, or a word about there being none. */
export const PagedList = <Item,>({
  name,
  items,
  keyExtractor,
  emptyMessage,
  refetch,
  fetchNextPage,
  ...listProps
}: PagedListProps<Item>) => {
  useReportErrorOnDuplicateKeys(name, items, keyExtractor);
  const extraData = useCommonFlatListExtraData();
  if (!items.length) return <Empty message={emptyMessage} refresh={refetch} />;
  return (
    <FlashList
      {...listProps}
      data={items}
      keyExtractor={keyExtractor}
      extraData={extraData}
      onEndReached={fetchNextPage}
      onEndReachedThreshold={onEndReachedThreshold}
    />
  );
};
