import type { FlashListRef } from '@shopify/flash-list';
import { type RefObject, useLayoutEffect } from 'react';

type Target = { x?: number; y: number; animated?: boolean };
type Scroller = { scrollTo: (target: Target) => void; scrollTop: number; style: CSSStyleDeclaration };

const makeCorrectionsRelative = (scroller: Scroller, getKnownOffset: () => number) => {
  const { scrollTo } = scroller;
  scroller.style.overflowAnchor = 'none';
  scroller.scrollTo = target => {
    // Only a correction comes without `x`.
    if (target.x === undefined) scroller.scrollTop += target.y - getKnownOffset();
    else scrollTo(target);
  };
  return () => {
    scroller.scrollTo = scrollTo;
  };
};

/**
 * When rows above the viewport change, FlashList scrolls to the last offset it knows plus the difference. While the
 * reader scrolls that offset is out of date, and the rows jump. This applies the difference to the real offset.
 */
export const useExactAnchoring = <Item>(list: RefObject<FlashListRef<Item> | null>) =>
  useLayoutEffect(() => {
    const handle = list.current;
    const scroller = handle?.getNativeScrollRef() as unknown as Scroller | null | undefined;
    if (handle && scroller) return makeCorrectionsRelative(scroller, handle.getAbsoluteLastScrollOffset);
  }, [list]);
