// biome-ignore lint/style/noRestrictedImports: this is what everything else imports instead
import { type FlashListProps, type FlashListRef, FlashList as LibraryList } from '@shopify/flash-list';
import type { Ref } from 'react';
import { ListCell } from '@/platform/ListCell';

/** In a browser, the library's own cells may report a size after their row has left the list, which throws. */
export const FlashList = <Item,>(props: FlashListProps<Item> & { ref?: Ref<FlashListRef<Item>> }) => (
  <LibraryList CellRendererComponent={ListCell} {...props} />
);
