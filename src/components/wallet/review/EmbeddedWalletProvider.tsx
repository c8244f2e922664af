/*
 * Puts a queue between the app and the embedded wallet core, and shows the first held request in a
 * review sheet. The queue belongs to the core it was made with, and is replaced during render when
 * the core changes. In the context value the reviewed operations and the queue's provider come
 * after the root wallet's fields, so they win over fields of the same name.
 */
import { type PropsWithChildren, useEffect, useLayoutEffect, useState } from 'react';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useStore } from '@/utilities/store';
import type { RequesterContext } from '@/wallet/adapter';
import { EmbeddedWalletContext } from '@/wallet/embedded/EmbeddedWallet';
import { useEmbeddedWalletCore, useRootEmbeddedWallet } from '@/wallet/embedded/RootEmbeddedWallet';
import { createReviewedOperations } from '@/wallet/review/reviewedOperations';
import { createReviewQueue, type ReviewQueue } from '@/wallet/review/reviewQueue';
import { useWatchSentTransaction } from '@/wallet/review/useWatchSentTransaction';
import { PreviewEthSendTransaction, type ReviewSettings } from './PreviewEthSendTransaction';

/** Each request gets a sheet of its own, so that no choice carries over to the next. */
const EmbeddedWalletPendingRequest = ({ queue, ...settings }: ReviewSettings & { queue: ReviewQueue }) => {
  // Request ids are compared with `lastFollower`: when that is 7, request 7 counts as a follower,
  // and request 8 does only if it `isRepeated`.
  const { held, lastFollower, isPaused } = useStore(queue.state);
  const [request] = held;
  if (!request || isPaused) return null;
  return (
    <PreviewEthSendTransaction
      key={request.id}
      request={request}
      isFollower={request.isRepeated || request.id <= lastFollower}
      {...settings}
    />
  );
};

/** Gives its children an embedded wallet that signs nothing without the user's review. */
export const EmbeddedWalletProvider = ({
  context,
  children,
}: PropsWithChildren<{ context: RequesterContext }>) => {
  const root = useRootEmbeddedWallet();
  const core = useEmbeddedWalletCore();
  const { trackEvent } = useAnalytics();
  const { onSigned, onSent } = useWatchSentTransaction();
  const openQueue = () => ({ owner: core, queue: createReviewQueue(core, { context, onSigned, onSent }) });
  const [{ owner, queue }, setQueue] = useState(openQueue);
  // This provider may outlive an account; what that account had waiting is rejected.
  if (owner !== core) setQueue(openQueue());
  const [dryRunMode, setDryRunMode] = useState(false);
  const [debugBlockNumber, setDebugBlockNumber] = useState<number>();

  // The queue outlives a change of context or callbacks, so it is handed the current ones. Layout
  // effects run before passive ones, so this precedes `open` in the same commit.
  useLayoutEffect(
    () => queue.setRequester({ context, onSigned, onSent }),
    [queue, context, onSigned, onSent],
  );
  // If `open` returns a function, React runs it when the queue is replaced or the provider
  // unmounts.
  useEffect(() => queue.open(), [queue]);

  const operations = createReviewedOperations(queue.provider, core.connect, trackEvent);
  const wallet = {
    ...root,
    ...operations,
    provider: queue.provider,
    dryRunMode,
    setDryRunMode,
    debugBlockNumber,
    setDebugBlockNumber,
  };

  return (
    <EmbeddedWalletContext value={wallet}>
      {children}
      <EmbeddedWalletPendingRequest queue={queue} dryRunMode={dryRunMode} blockNumber={debugBlockNumber} />
    </EmbeddedWalletContext>
  );
};
