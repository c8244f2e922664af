import { useStoredString } from '@/storage/syncStorage';

/** Whether the home feed shows each author's quality rating. */
export const useShowDebugUserQuality = () => {
  const [stored, setStored] = useStoredString('showDebugUserQuality');
  return {
    getShowDebugUserQuality: () => stored?.toLowerCase() === 'true',
    setShowDebugUserQuality: (isShown: boolean) => setStored(String(isShown)),
  };
};
