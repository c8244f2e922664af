import type { FlashListRef } from '@shopify/flash-list';
import type { RefObject } from 'react';

/** No-op: native scroll views hold their visible content themselves. */
export const useExactAnchoring = <Item>(_list: RefObject<FlashListRef<Item> | null>) => {};
