/*
 * Remembers in memory when a list was last marked and tells whether that falls within a threshold.
 * The joined query key identifies the list, and components reach the shared marks through context.
 */
import type { QueryKey } from '@tanstack/react-query';
import { createContext, type PropsWithChildren, use, useState } from 'react';
import { stringifyGlobalCacheUsageKey } from './queryKey';

const defaultRecentlyPurgedThreshold = 3000;

/** When each list was last reset, so that components mounted in quick succession reset it only once. */
export type Purged = {
  checkIfRecentlyPurged: (question: { queryKey: QueryKey; threshold?: number }) => boolean;
  markAsPurged: (mark: { queryKey: QueryKey }) => void;
};

export const createPurged = (): Purged => {
  const marks = new Map<string, number>();
  return {
    checkIfRecentlyPurged: ({ queryKey, threshold = defaultRecentlyPurgedThreshold }) => {
      const markedAt = marks.get(stringifyGlobalCacheUsageKey(queryKey));
      // A list that was never marked is not recent. The bound is inclusive: by default a mark 3000
      // ms old still counts, one 3001 ms old doesn't.
      return markedAt !== undefined && Date.now() - markedAt <= threshold;
    },
    markAsPurged: ({ queryKey }) => void marks.set(stringifyGlobalCacheUsageKey(queryKey), Date.now()),
  };
};

/**
 * Without a provider, marks are dropped and no list counts as recently purged.
 */
const PurgedContext = createContext<Purged>({ checkIfRecentlyPurged: () => false, markAsPurged: () => {} });

export const PurgedProvider = ({ children }: PropsWithChildren) => {
  // Passed as an initializer, so the marks survive rerenders of the provider and the context value
  // keeps its identity.
  const [purged] = useState(createPurged);
  return <PurgedContext value={purged}>{children}</PurgedContext>;
};

export const usePurged = () => use(PurgedContext);
