/*
 * Shares a height and a group width through separate contexts, so a change of one doesn't
 * re-render the readers of the other. Both settle on the largest size offered, in whatever order
 * the offers come.
 */
import { useState } from 'react';
import { createStateContext } from '@/utilities/createStateContext';

/** A size that only grows. */
const useLargest = () => {
  const [largest, setLargest] = useState<number>();
  // Offers of 120, 80 and 200 give 120, 120 and 200; the 80 leaves the state unchanged.
  return [largest, (offered: number) => setLargest(current => Math.max(current ?? 0, offered))] as const;
};

const useNftHeightState = () => {
  const [nftHeight, setNftHeight] = useLargest();
  return { nftHeight, setNftHeight };
};

const useNftGroupWidthState = () => {
  const [nftGroupWidth, setNftGroupWidth] = useLargest();
  return { nftGroupWidth, setNftGroupWidth };
};

export const [NftHeightProvider, useNftHeight] = createStateContext<ReturnType<typeof useNftHeightState>>(
  useNftHeightState,
  { nftHeight: undefined, setNftHeight: () => {} },
);

export const [NftGroupWidthProvider, useNftGroupWidth] = createStateContext<
  ReturnType<typeof useNftGroupWidthState>
>(useNftGroupWidthState, { nftGroupWidth: undefined, setNftGroupWidth: () => {} });
