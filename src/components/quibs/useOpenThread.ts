import { useGetGloballyCachedQuib, useMergeIntoGloballyCachedQuib } from '@/api/quibs/quibs';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { usePush } from '@/routing/useNavigationMethods';

/** Opens the thread of a quib that is drawn, which then shows that quib at once, wherever it came from. */
export const useOpenThread = () => {
  const push = usePush();
  const getCachedQuib = useGetGloballyCachedQuib();
  const mergeIntoCache = useMergeIntoGloballyCachedQuib();
  return (quib: QuibRecord) => {
    if (!getCachedQuib({ hash: quib.hash })) mergeIntoCache({ updates: quib });
    push('Quib', { quibHash: quib.hash });
  };
};
