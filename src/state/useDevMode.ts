import { useStoredBoolean } from '@/storage/syncStorage';

/** Whether the tools for mini app builders are shown. */
export const useDevMode = () => {
  const [devMode = false, setDevMode] = useStoredBoolean('dev_mode');
  return { devMode, setDevMode };
};
