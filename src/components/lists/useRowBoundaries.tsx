import type { FlashListProps, ListRenderItemInfo } from '@shopify/flash-list';
import { RowBoundary } from './RowBoundary';

type RowProps<Item> = Pick<FlashListProps<Item>, 'renderItem' | 'getItemType'> & {
  keyExtractor: (item: Item, index: number) => string;
};

const attempt = <Value,>(compute: () => Value): Value | undefined => {
  try {
    return compute();
  } catch {
    return undefined;
  }
};

/** Calls `renderItem` below the boundary, so that what it throws itself is caught too. */
const Row = <Item,>({
  renderItem,
  info,
}: Pick<RowProps<Item>, 'renderItem'> & { info: ListRenderItemInfo<Item> }) => renderItem?.(info);

/**
 * Wraps a list's row props so that a malformed item costs only its own row. Keys and types are computed while the list
 * itself renders, outside any row's boundary, so they fall back instead of throwing.
 */
export const useRowBoundaries = <Item,>({ renderItem, keyExtractor, getItemType }: RowProps<Item>) => {
  'use memo';
  const keyOf = (item: Item, index: number) =>
    attempt(() => keyExtractor(item, index)) ?? `malformed-${index}`;
  const typeOf = (item: Item, index: number, extraData?: unknown) =>
    attempt(() => getItemType?.(item, index, extraData));
  const renderRow = (info: ListRenderItemInfo<Item>) => (
    <RowBoundary rowKey={keyOf(info.item, info.index)}>
      <Row renderItem={renderItem} info={info} />
    </RowBoundary>
  );
  return { renderItem: renderRow, keyExtractor: keyOf, getItemType: getItemType && typeOf };
};
