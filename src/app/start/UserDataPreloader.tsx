import { useQueryClient } from '@tanstack/react-query';
import { createContext, type PropsWithChildren, use } from 'react';
import { useIsSignedIn } from '@/account/signedIn';
import { usePrefetchOnce } from '@/account/usePrefetchOnce';
import { buildHighlightedChannelsKey, usePrefetchHighlightedChannels } from '@/api/channelLists';
import { buildUserAppContextKey, usePrefetchUserAppContext } from '@/api/userAppContext';
import { buildUserPreferencesKey, usePrefetchUserPreferences } from '@/api/userPreferences';

const resourceKeys = [buildUserAppContextKey(), buildUserPreferencesKey(), buildHighlightedChannelsKey()];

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
  const queryClient = useQueryClient();
  const prefetch = usePrefetchAuthedUserResources();
  const isSignedIn = useIsSignedIn();

  // What is cached will do for a start; on a slow network newer answers can take more than a minute.
  const prefetchWhatIsMissing = async () => {
    const isCached = resourceKeys.every(queryKey => queryClient.getQueryData(queryKey));
    const loads = prefetch();
    if (!isCached) await loads;
  };
  const progress = usePrefetchOnce('UserDataPreloader', isSignedIn ? prefetchWhatIsMissing : undefined);
  return <UserDataPreloaderContext value={progress}>{children}</UserDataPreloaderContext>;
};

export const useUserDataPreloaderContext = () => {
  const progress = use(UserDataPreloaderContext);
  if (!progress) throw new Error('useUserDataPreloaderContext must be used within a UserDataPreloader');
  return progress;
};
