import { FlashList, type FlashListProps, type FlashListRef } from '@shopify/flash-list';
import type { Ref } from 'react';
import { StyleSheet, View } from 'react-native';
import { Empty } from '@/components/states/Empty';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { onEndReachedThreshold } from './endReachedThresholds';
import { useCommonFlatListExtraData } from './useCommonFlatListExtraData';
import { useEndReached } from './useEndReached';
import { useReportErrorOnDuplicateKeys } from './useReportErrorOnDuplicateKeys';
import { useRowBoundaries } from './useRowBoundaries';

type PagedListProps<Item> = Pick<FlashListProps<Item>, 'renderItem' | 'refreshControl'> & {
  ref?: Ref<FlashListRef<Item>>;
  /** The list's name in error reports. */
  name: string;
  items: readonly Item[];
  keyExtractor: (item: Item, index: number) => string;
  emptyMessage: string;
  query: { refetch: () => unknown; fetchNextPage: () => unknown; isFetchingNextPage: boolean };
};

// Always rendered, so that the spinner causes no layout shift.
const styles = StyleSheet.create({ end: { height: 64, justifyContent: 'center' } });

/** An infinite-scroll list with an empty state. */
export const PagedList = <Item,>({
  name,
  items,
  renderItem,
  keyExtractor,
  emptyMessage,
  query: { refetch, fetchNextPage, isFetchingNextPage },
  ...listProps
}: PagedListProps<Item>) => {
  const rowProps = useRowBoundaries({ renderItem, keyExtractor });
  const { endProps } = useEndReached(items, fetchNextPage);
  useReportErrorOnDuplicateKeys(name, items, rowProps.keyExtractor);
  const extraData = useCommonFlatListExtraData();
  if (!items.length) return <Empty message={emptyMessage} refresh={refetch} />;
  return (
    <FlashList
      {...listProps}
      {...rowProps}
      {...endProps}
      data={items}
      extraData={extraData}
      onEndReachedThreshold={onEndReachedThreshold}
      ListFooterComponent={<View style={styles.end}>{isFetchingNextPage && <LoadingIndicator />}</View>}
    />
  );
};
