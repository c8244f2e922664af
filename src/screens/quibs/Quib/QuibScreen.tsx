/*
 * Opens a conversation from either of two kinds of route params: a full hash, or a username with a
 * hash prefix. Each kind has its own component, because the cache lookup and the thread hook
 * differ and hooks cannot be called conditionally. Both pass a cached quib, if there is one, and
 * the thread to the same view.
 */
import { useState } from 'react';
import { EventingProvider } from '@/analytics/EventingProvider';
import { useGetGloballyCachedQuib, useGetGloballyCachedQuibWithUsernameAndPrefix } from '@/api/quibs/quibs';
import { useThreadWithRefreshOnMount, useUserThreadQuibsWithRefreshOnMount } from '@/api/quibs/threads';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { QuibScreenWithQuib } from './QuibScreenWithQuib';

const QuibScreenWithHash = ({ quibHash }: { quibHash: string }) => {
  const getCachedQuib = useGetGloballyCachedQuib();
  // The cache is read once, on mount; later changes to it do not alter this value.
  const [cachedFocusedQuib] = useState(() => getCachedQuib({ hash: quibHash }));
  const thread = useThreadWithRefreshOnMount({ quibHash });
  return (
    <QuibScreenWithQuib
      focusedQuibFullHashOrPrefix={quibHash}
      cachedFocusedQuib={cachedFocusedQuib}
      thread={thread}
    />
  );
};

type Address = { username: string; quibHashPrefix: string };

const QuibScreenWithUsernameAndQuibHashPrefix = (address: Address) => {
  const getCachedQuib = useGetGloballyCachedQuibWithUsernameAndPrefix(address);
  // React calls the function itself as the initializer, so this too is a single lookup.
  const [cachedFocusedQuib] = useState(getCachedQuib);
  const thread = useUserThreadQuibsWithRefreshOnMount(address);
  return (
    <QuibScreenWithQuib
      focusedQuibFullHashOrPrefix={address.quibHashPrefix}
      cachedFocusedQuib={cachedFocusedQuib}
      thread={thread}
    />
  );
};

const Thread = ({ quibHash, username, quibHashPrefix }: Partial<Address & { quibHash: string }>) => {
  // A full hash wins over the other params. The key remounts the screen when the hash changes,
  // without which the quib cached for the previous hash would stay.
  if (quibHash) return <QuibScreenWithHash key={quibHash} quibHash={quibHash} />;
  // Without a hash both other params are required; having just one of them throws during render.
  if (!quibHashPrefix || !username) throw new Error('Missing zun or username.');
  return (
    <QuibScreenWithUsernameAndQuibHashPrefix
      key={`${username}/${quibHashPrefix}`}
      username={username}
      quibHashPrefix={quibHashPrefix}
    />
  );
};

const QuibScreenContent = ({ route }: ScreenProps<'Quib'>) => (
  <EventingProvider on="conversation">
    <Thread {...route.params} />
  </EventingProvider>
);

/** The conversation around one quib. */
export const QuibScreen = buildScreen({ name: 'Quib' }, QuibScreenContent);
