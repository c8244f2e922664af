/*
 * Keeps a count per key in a plain map and hands it down through context. Components add their key
 * while mounted and remove it afterwards, and the code that merges fetched records reads the count
 * to decide whether a record deserves an entry.
 */
import { createContext, type PropsWithChildren, use, useState } from 'react';

/** Counts the mounted components that show each globally cached record. Counting causes no re-render. */
export type GlobalCacheUsage = {
  addUsage: (key: string) => void;
  removeUsage: (key: string) => void;
  getUsageCount: (key: string) => number;
};

export const createGlobalCacheUsage = (): GlobalCacheUsage => {
  const counts = new Map<string, number>();
  const getUsageCount = (key: string) => counts.get(key) ?? 0;
  return {
    getUsageCount,
    addUsage: key => void counts.set(key, getUsageCount(key) + 1),
    removeUsage: key => {
      // The last removal deletes the key, so a surplus removal cannot push a count below zero.
      if (getUsageCount(key) > 1) counts.set(key, getUsageCount(key) - 1);
      else counts.delete(key);
    },
  };
};

/**
 * Without a provider each count reads 0, so a cache with a `usageToCreate` above 0 updates
 * existing entries but creates none from fetched pages.
 */
const GlobalCacheUsageContext = createContext<GlobalCacheUsage>({
  addUsage: () => {},
  removeUsage: () => {},
  getUsageCount: () => 0,
});

export const GlobalCacheUsageProvider = ({ children }: PropsWithChildren) => {
  // The state is never set, so the context value stays the same object while the map inside it
  // changes.
  const [usage] = useState(createGlobalCacheUsage);
  return <GlobalCacheUsageContext value={usage}>{children}</GlobalCacheUsageContext>;
};

export const useGlobalCacheUsage = () => use(GlobalCacheUsageContext);
