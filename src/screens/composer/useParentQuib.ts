import { isMissing } from '@/api/client/apiErrors';
import { useGetGloballyCachedQuib } from '@/api/quibs/quibs';
import { useNonSuspenseThread } from '@/api/quibs/threads';

/** The quib being replied to: the one that was on screen before, until its thread has loaded. */
export const useParentQuib = (hash = '') => {
  const getCachedQuib = useGetGloballyCachedQuib();
  const { flatData, error, refetch } = useNonSuspenseThread({ quibHash: hash }, { enabled: !!hash });
  const parentQuib = flatData?.find(quib => quib.hash === hash) ?? getCachedQuib({ hash });
  const isDeleted = isMissing(error) || !!parentQuib?.deleted;
  return { parentQuib, isDeleted, isLoaded: !!flatData, hasFailed: !!error, refetch };
};
