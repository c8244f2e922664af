/*
 * Keeps measured row heights in a map outside React's rendering: storing one re-renders nothing,
 * and a row sees it when it next asks.
 */
import { useState } from 'react';
import { createStateContext } from '@/utilities/createStateContext';

type UserRow = {
  zun: number;
  hasAndShowsBio?: boolean;
  hideFollowsYou?: boolean;
  isFollowingViewer?: boolean;
  withNoWrapperStyles?: boolean;
};

/**
 * Rows that differ in any flag are measured separately, and a missing flag isn't the same as
 * false: `42|true|||` versus `42|true|false||`.
 */
const keyOf = (row: UserRow) =>
  [row.zun, row.hasAndShowsBio, row.hideFollowsYou, row.isFollowingViewer, row.withNoWrapperStyles].join('|');

export const createUserHeights = () => {
  const heights = new Map<string, number>();
  return {
    getUserHeight: (row: UserRow) => heights.get(keyOf(row)),
    setUserHeight: (row: UserRow, height: number) => {
      const key = keyOf(row);
      heights.set(key, Math.max(heights.get(key) ?? 0, height));
    },
  };
};

const useUserHeightState = () => useState(createUserHeights)[0];

/** The tallest measured height of each user row, so that a remounted row starts at that size. */
export const [UserHeightProvider, useUserHeight] = createStateContext<ReturnType<typeof createUserHeights>>(
  useUserHeightState,
  { getUserHeight: () => undefined, setUserHeight: () => {} },
);
