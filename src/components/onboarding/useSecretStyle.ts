import { useAppState } from '@/utilities/useAppState';

/** Hides a secret while the app isn't in front: the system takes a picture of it then, for the app switcher. */
export const useSecretStyle = () => {
  const state = useAppState();
  return state === 'inactive' || state === 'background' ? { opacity: 0 } : undefined;
};
