import { isHandledFetchError } from '@/api/client/apiErrors';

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

/** A message is given up only when it keeps failing while others get through, so never merely for being offline. */
export const afterFailure = ({ error, earlierFailures, successfulSends }: Failure) => {
  if (isHandledFetchError(error) && error.status === 403) return 'refused';
  return earlierFailures > 1 && successfulSends > 1 ? 'giveUp' : 'keep';
};
