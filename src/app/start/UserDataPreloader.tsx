import { createContext, type PropsWithChildren, use } from 'react';
import { useIsSignedIn } from '@/account/signedIn';
import { usePrefetchHighlightedChannels } from '@/api/channelLists';
import { usePrefetchUserAppContext } from '@/api/userAppContext';
import { usePrefetchUserPreferences } from '@/api/userPreferences';
import { usePrefetchOnce } from './usePrefetchOnce';

const UserDataPreloaderContext = createContext<{ hasCompletedPrefetches: boolean } | undefined>(undefined);

export const usePrefetchAuthedUserResources = () => {
  const prefetchUserAppContext = usePrefetchUserAppContext();
  const prefetchUserPreferences = usePrefetchUserPreferences();
  const prefetchHighlightedChannels = usePrefetchHighlightedChannels();
  return async () => {
    await Promise.all([prefetchUserAppContext(), prefetchUserPreferences(), prefetchHighlightedChannels()]);
  };
};

/** Loads the settings of the first user who is signed in since the start. */
export const UserDataPreloader = ({ children }: PropsWithChildren) => {
  const prefetch = usePrefetchAuthedUserResources();
  const isSignedIn = useIsSignedIn();
  const progress = usePrefetchOnce('UserDataPreloader', isSignedIn ? prefetch : undefined);
  return <UserDataPreloaderContext value={progress}>{children}</UserDataPreloaderContext>;
};

export const useUserDataPreloaderContext = () => {
  const progress = use(UserDataPreloaderContext);
  if (!progress) throw new Error('useUserDataPreloaderContext must be used within a UserDataPreloader');
  return progress;
};
