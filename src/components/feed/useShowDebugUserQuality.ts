import { useStoredString } from '@/storage/syncStorage';

/** Whether the home feed tells what the backend thinks of each author. */
export const useShowDebugUserQuality = () => {
  const [stored, setStored] = useStoredString('showDebugUserQuality');
  return {
    getShowDebugUserQuality: () => stored?.toLowerCase() === 'true',
    setShowDebugUserQuality: (isShown: boolean) => setStored(String(isShown)),
  };
};
