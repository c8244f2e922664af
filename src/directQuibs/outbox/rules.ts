import { isHandledFetchError, isVellomireApiError } from '@/api/client/apiErrors';

type Queued = {
  messageId: string;
  data: { conversationId: string };
  failures: number;
  /** Whether any of the failures was a response. */
  wasAnswered: boolean;
};

/**
 * Later messages of its conversation would arrive out of order. Two failures may be the message's own fault, but
 * without a response it's far more often the connection's.
 */
const holdsUpLater = ({ failures, wasAnswered }: Queued) => failures > 0 && failures < (wasAnswered ? 2 : 10);

/** The first entry of the current queue that this round hasn't tried, and that waits for no earlier one. */
export const nextToSend = <Entry extends Queued>(queue: readonly Entry[], triedIds: ReadonlySet<string>) => {
  const held = new Set<string>();
  return queue.find(entry => {
    const { conversationId } = entry.data;
    if (!triedIds.has(entry.messageId)) return !held.has(conversationId);
    if (holdsUpLater(entry)) held.add(conversationId);
    return false;
  });
};

export const isAnswer = (error: unknown) => isVellomireApiError(error) && error.status !== undefined;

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
