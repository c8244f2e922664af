import { useGetGloballyCachedQuib, useMergeIntoGloballyCachedQuib } from '@/api/quibs/quibs';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { usePush } from '@/routing/useNavigationMethods';

/** Opens a quib's thread, caching the quib first so that the thread can show it immediately. */
export const useOpenThread = () => {
  const push = usePush();
  const getCachedQuib = useGetGloballyCachedQuib();
  const mergeIntoCache = useMergeIntoGloballyCachedQuib();
  return (quib: QuibRecord) => {
    if (!getCachedQuib({ hash: quib.hash })) mergeIntoCache({ updates: quib });
    push('Quib', { quibHash: quib.hash });
  };
};
