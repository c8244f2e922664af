/*
 * Gives components access to the shared quib cache: reading, merging, and finding a quib when only
 * part of its hash is known.
 */
import { useQueryClient } from '@tanstack/react-query';
import { globalQuibs } from '@/api/cache/globalCaches';
import type { QuibRecord } from '@/api/records/QuibRecord';

export const useGetGloballyCachedQuib = globalQuibs.useGet;
export const useMergeIntoGloballyCachedQuib = globalQuibs.useMerge;

export const useGloballyCachedQuib = <Fallback extends QuibRecord | undefined>({
  fallback,
}: {
  fallback: Fallback;
}) => globalQuibs.useRead(fallback);

/** For a thread opened by its short URL, before the backend has resolved the full hash. */
export const useGetGloballyCachedQuibWithUsernameAndPrefix = ({
  username,
  quibHashPrefix,
}: {
  username: string;
  quibHashPrefix: string;
}) => {
  const queryClient = useQueryClient();
  // Returns a function, so the cache is searched when it is called, not on render. A prefix of
  // `0xab` matches `0xab12`; the username is compared without regard to case, and the first match
  // wins.
  return () =>
    queryClient
      .getQueriesData<QuibRecord>({ queryKey: globalQuibs.buildKey() })
      .map(([, quib]) => quib)
      .find(
        quib =>
          quib?.hash.startsWith(quibHashPrefix) &&
          quib.author?.username?.toLowerCase() === username.toLowerCase(),
      );
};
