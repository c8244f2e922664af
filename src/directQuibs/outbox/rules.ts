import { isHandledFetchError, isVellomireApiError } from '@/api/client/apiErrors';

type Queued = { messageId: string; data: { conversationId: string }; failures: number };

/**
 * The first entry of the current queue that this round hasn't tried. One that has failed once is tried again before
 * later ones of its conversation, which would arrive out of order. Two failures may be its own fault.
 */
export const nextToSend = <Entry extends Queued>(queue: readonly Entry[], triedIds: ReadonlySet<string>) => {
  const held = new Set<string>();
  return queue.find(({ messageId, data, failures }) => {
    if (!triedIds.has(messageId)) return !held.has(data.conversationId);
    if (failures === 1) held.add(data.conversationId);
    return false;
  });
};

type Failure = {
  error: unknown;
  earlierFailures: number;
  /** Since the last new message or return to the foreground. */
  successfulSends: number;
};

/** Only the backend itself lists errors, but a proxy may be the one that finds a message too large. */
const isRefused = (error: unknown) =>
  isHandledFetchError(error)
    ? [400, 403, 404, 413, 422].includes(error.status)
    : isVellomireApiError(error) && error.status === 413;

/** A message is given up only when it keeps failing while others get through, so never merely for being offline. */
export const afterFailure = ({ error, earlierFailures, successfulSends }: Failure) => {
  if (isRefused(error)) return 'refused';
  return earlierFailures > 1 && successfulSends > 1 ? 'giveUp' : 'keep';
};
