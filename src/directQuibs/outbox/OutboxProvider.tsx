import { useEffect, useState, useSyncExternalStore } from 'react';
import { useFamilyTools } from '@/api/cache/family';
import { useDeleteDirectQuibMessage } from '@/api/directQuibs/deleteMessage';
import type { OfMessage } from '@/api/directQuibs/messageEdits';
import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';
import { createStateContext, throwsOutside } from '@/utilities/createStateContext';
import { useOnForeground } from '@/utilities/hooks';
import { createOutbox } from './createOutbox';
import type { Outbox } from './Outbox';
import { storedQueue } from './storedQueue';

type OutboxHandle = Pick<Outbox, 'enqueue' | 'cancel' | 'getPendingCopies' | 'subscribe' | 'onDropped'>;

const useOutboxState = ({ zun }: { zun: number }): OutboxHandle => {
  const tools = useFamilyTools();
  const [outbox] = useState(() => createOutbox(zun, tools));
  useEffect(() => {
    outbox.start();
    return outbox.stop;
  }, [outbox]);
  useEffect(() => storedQueue.onAddedElsewhere(zun, outbox.lookAgain), [zun, outbox]);
  useOnForeground(() => {
    outbox.forgetFailures();
    outbox.lookAgain();
  });
  return outbox;
};

const noMessages: DirectQuibMessage[] = [];

/** Key the provider by `zun`. The value never changes, so reading it causes no re-render. */
export const [OutboxProvider, useOutbox] = createStateContext(useOutboxState, {
  enqueue: throwsOutside('OutboxProvider'),
  cancel: async () => undefined,
  getPendingCopies: () => noMessages,
  subscribe: () => () => {},
  onDropped: () => () => {},
});

export const usePendingDirectQuibs = (isSubscribed = true) => {
  const { enqueue, subscribe, getPendingCopies } = useOutbox(isSubscribed);
  return {
    sendDirectQuib: enqueue,
    optimisticPendingDirectQuibs: useSyncExternalStore(subscribe, getPendingCopies),
  };
};

/** Deletes a message, whether it is still queued, being sent or delivered. Rejects if it stays readable. */
export const useDeleteDirectQuib = () => {
  const { cancel } = useOutbox();
  const deleteMessage = useDeleteDirectQuibMessage();
  return async (message: OfMessage) => {
    const cancelled = await cancel(message.messageId);
    if (!cancelled || cancelled.wasSent) return deleteMessage(message);
    // Usually there is nothing to delete, but an attempt may have arrived with its response lost.
    deleteMessage(message).catch(() => {});
  };
};
