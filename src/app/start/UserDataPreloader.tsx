/*
 * Starts loading the signed-in user's data early and publishes the progress through a context. The
 * children render at once, and PreloadGate further in does the waiting.
 */
import { createContext, type PropsWithChildren, use } from 'react';
import { useIsSignedIn } from '@/account/signedIn';
import { usePrefetchOnce } from '@/account/usePrefetchOnce';
import { buildUserAppContextKey, usePrefetchUserAppContext } from '@/api/app/userAppContext';
import { buildHighlightedChannelsKey, usePrefetchHighlightedChannels } from '@/api/channels/channelLists';
import { buildUserPreferencesKey, usePrefetchUserPreferences } from '@/api/settings/userPreferences';

/**
 * These must match the three prefetches below, so add or remove a key together with its prefetch.
 */
const queryKeys = [buildUserAppContextKey(), buildUserPreferencesKey(), buildHighlightedChannelsKey()];

/**
 * The undefined default lets the hook below tell a provider that isn't there from a prefetch that
 * hasn't finished.
 */
const UserDataPreloaderContext = createContext<{ hasCompletedPrefetches: boolean } | undefined>(undefined);

const usePrefetchAuthedUserResources = () => {
  const prefetchUserAppContext = usePrefetchUserAppContext();
  const prefetchUserPreferences = usePrefetchUserPreferences();
  const prefetchHighlightedChannels = usePrefetchHighlightedChannels();
  return async () => {
    // The three requests run side by side. If one rejects, this rejects at once, while the others
    // carry on.
    await Promise.all([prefetchUserAppContext(), prefetchUserPreferences(), prefetchHighlightedChannels()]);
  };
};

/** Prefetches the preferences of the first user signed in since launch. */
export const UserDataPreloader = ({ children }: PropsWithChildren) => {
  const prefetch = usePrefetchAuthedUserResources();
  const isSignedIn = useIsSignedIn();
  // While signed out there is nothing to run. Signing in renders this again with the prefetch set.
  const progress = usePrefetchOnce({
    provider: 'UserDataPreloader',
    prefetch: isSignedIn ? prefetch : undefined,
    queryKeys,
  });
  return <UserDataPreloaderContext value={progress}>{children}</UserDataPreloaderContext>;
};

export const useUserDataPreloaderContext = () => {
  const progress = use(UserDataPreloaderContext);
  if (!progress) throw new Error('useUserDataPreloaderContext must be used within a UserDataPreloader');
  return progress;
};
