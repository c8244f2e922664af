import { isHandledFetchError, isVellomireApiError } from '@/api/client/apiErrors';

/** The first entry of the current queue that this round hasn't tried. */
export const nextToSend = <Entry extends { messageId: string }>(
  queue: readonly Entry[],
  triedIds: ReadonlySet<string>,
) => queue.find(({ messageId }) => !triedIds.has(messageId));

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
