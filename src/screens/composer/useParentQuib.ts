import { useNonSuspenseThread } from '@/api/quibs/threads';

/** The quib being replied to, if its thread has loaded and holds it. */
export const useParentQuib = (hash: string | undefined) => {
  const { flatData, isError, refetch } = useNonSuspenseThread({ quibHash: hash ?? '' }, { enabled: !!hash });
  return { parentQuib: flatData?.find(quib => quib.hash === hash), isLoaded: !!flatData, isError, refetch };
};
