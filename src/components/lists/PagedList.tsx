import type { FlashListProps, FlashListRef } from '@shopify/flash-list';
import type { Ref } from 'react';
import type { OcticonName } from '@/components/glyphs/glyphSets';
import { Empty } from '@/components/states/Empty';
import { uniqueBy } from '@/utilities/uniqueBy';
import { onEndReachedThreshold } from './endReachedThresholds';
import { FlashList } from './FlashList';
import { NextPageFooter, type NextPageQuery } from './NextPageFooter';
import { useCommonFlatListExtraData } from './useCommonFlatListExtraData';
import { useEndReached } from './useEndReached';
import { useReportErrorOnDuplicateKeys } from './useReportErrorOnDuplicateKeys';
import { useRowBoundaries } from './useRowBoundaries';

export type PagedListProps<Item> = Omit<
  FlashListProps<Item>,
  'data' | 'keyExtractor' | 'extraData' | 'onEndReached'
> & {
  ref?: Ref<FlashListRef<Item>>;
  /** The list's name in error reports. */
  name: string;
  items: readonly Item[];
  keyExtractor: (item: Item, index: number) => string;
  emptyMessage: string;
  emptyIcon?: OcticonName;
  query: NextPageQuery & { refetch: () => unknown };
};

/** The props that give a list paging, row boundaries and a footer that loads or offers a retry. */
export const usePagedListProps = <Item,>({
  name,
  items,
  emptyMessage,
  emptyIcon,
  query,
  ...listProps
}: PagedListProps<Item>) => {
  const rowProps = useRowBoundaries(listProps);
  // A repeated key would leave a gap in place of one of its rows.
  const distinct = uniqueBy(items, rowProps.keyExtractor);
  const rows = distinct.length < items.length ? distinct : items;
  const { endProps } = useEndReached(rows, query.fetchNextPage);
  useReportErrorOnDuplicateKeys(name, items, rowProps.keyExtractor);
  const extraData = useCommonFlatListExtraData();
  return {
    onEndReachedThreshold,
    ListFooterComponent: <NextPageFooter query={query} />,
    ListEmptyComponent: emptyMessage ? (
      <Empty justify="start" icon={emptyIcon} message={emptyMessage} />
    ) : null,
    ...listProps,
    ...rowProps,
    ...endProps,
    data: rows,
    extraData,
  };
};

/** An infinite-scroll list with an empty state. */
export const PagedList = <Item,>(props: PagedListProps<Item>) => {
  const listProps = usePagedListProps(props);
  const { emptyIcon: icon, emptyMessage: message, query } = props;
  if (!props.items.length) return <Empty icon={icon} message={message} refresh={query.refetch} />;
  return <FlashList {...listProps} />;
};
