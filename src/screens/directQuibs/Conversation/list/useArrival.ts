import type { FlashListRef } from '@shopify/flash-list';
import { type RefObject, useRef, useState } from 'react';
import { trackError } from '@/errors/trackError';
import { sleep } from '@/utilities/scheduling';
import { indexOfMessage, type MessageRow } from './messageRows';

type List = FlashListRef<MessageRow>;

/** For this long after it has loaded, the list repeats its first scroll. */
const openingTime = 100;
/** A glide that the reader interrupts never arrives. */
const longestGlide = 2000;

const isCentred = (list: List, index: number) => {
  const { y, height } = list.getLayout(index) ?? { y: 0, height: 0 };
  const top = list.getFirstItemOffset();
  const viewportHeight = list.getWindowSize().height;
  const lastOffset = top + list.getChildContainerDimensions().height - viewportHeight;
  const offset = Math.max(0, Math.min(lastOffset, top + y - (viewportHeight - height) / 2));
  return Math.abs(list.getAbsoluteLastScrollOffset() - offset) < 2;
};

const glide = async (list: List, index: number) => {
  await list.scrollToIndex({ index, viewPosition: 0.5, animated: true });
  // The list only waits as long as a phone takes; browsers take up to three times that.
  const deadline = Date.now() + longestGlide;
  while (!isCentred(list, index) && Date.now() < deadline) await sleep(50);
};

/** Hides older messages that load while the list scrolls to a row: they would move the row, and the list would miss it. */
export const useArrival = (list: RefObject<List | null>, allRows: MessageRow[]) => {
  const [oldestId, setOldestId] = useState(allRows[0]?.message.messageId);
  const latestGlide = useRef(0);
  const hidden = Math.max(0, indexOfMessage(allRows, oldestId));
  const rows = hidden ? allRows.slice(hidden) : allRows;

  const arrive = () => setOldestId(undefined);

  return {
    rows,
    hasHiddenRows: hidden > 0,
    // The last repeat is already queued when the time is up, so another task comes after it.
    onLoad: async () => {
      await sleep(openingTime);
      await sleep(0);
      if (!latestGlide.current) arrive();
    },
    /** Resolves to whether the list has come to rest: false if another glide has replaced this one. */
    glideTo: async (index: number) => {
      latestGlide.current += 1;
      const current = latestGlide.current;
      setOldestId(rows[0]?.message.messageId);
      if (list.current) await glide(list.current, index).catch(trackError);
      if (current !== latestGlide.current) return false;
      arrive();
      return true;
    },
  };
};
