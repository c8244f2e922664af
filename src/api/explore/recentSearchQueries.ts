import { storage, useStoredString } from '@/storage/syncStorage';

const storageKey = 'recentSearchQueries';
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

const editQueries = (edit: (queries: string[]) => string[]) =>
  storage.set(storageKey, JSON.stringify(edit(parseQueries(storage.getString(storageKey)))));

const updateRecentSearchQueries = ({ q }: { q: string }) =>
  editQueries(queries => (queries.includes(q) ? queries : [...queries, q].slice(-maxQueries)));

const clearRecentSearchQuery = ({ q }: { q: string }) =>
  editQueries(queries => queries.filter(query => query !== q));

const clearAllRecentSearchQueries = () => editQueries(() => []);

/** The last searches made on this device, by whichever account. */
export const useRecentSearchQueries = () => {
  const [stored] = useStoredString(storageKey);
  return {
    /** Newest first. */
    getRecentSearchQueries: () => parseQueries(stored).reverse(),
    updateRecentSearchQueries,
    clearRecentSearchQuery,
    clearAllRecentSearchQueries,
  };
};
