import { storage, useStoredString } from '@/storage/syncStorage';

const maxQueries = 3;

/** Oldest first. An unreadable value counts as an empty list. */
const parseQueries = (stored = '[]'): string[] => {
  try {
    const queries: unknown = JSON.parse(stored);
    return Array.isArray(queries) ? queries.filter(query => typeof query === 'string') : [];
  } catch {
    return [];
  }
};

/** The account's last searches on this device. They stay for its next sign-in. */
export const useRecentSearchQueries = (zun: number | undefined) => {
  const key = `recentSearchQueries-${zun}`;
  const [stored] = useStoredString(key);
  const edit = (change: (queries: string[]) => string[]) =>
    storage.set(key, JSON.stringify(change(parseQueries(storage.getString(key)))));
  return {
    /** Newest first. */
    getRecentSearchQueries: () => parseQueries(stored).reverse(),
    updateRecentSearchQueries: ({ q }: { q: string }) =>
      edit(queries => (queries.includes(q) ? queries : [...queries, q].slice(-maxQueries))),
    clearRecentSearchQuery: ({ q }: { q: string }) => edit(queries => queries.filter(query => query !== q)),
    clearAllRecentSearchQueries: () => edit(() => []),
  };
};
