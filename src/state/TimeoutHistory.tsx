/*
 * Collects timed-out requests in React state, for display or diagnosis by whatever reads the
 * context.
 */
import { useState } from 'react';
import { withoutQuery } from '@/platform/withoutQuery';
import { createStateContext } from '@/utilities/createStateContext';

export type TimeoutRecord = {
  requestInfo: { method: string; absoluteUrl: string };
  /** In milliseconds. */
  timeSinceRequestStart: number;
  timedOutAt: number;
};

const useTimeoutHistoryState = () => {
  const [timeouts, setTimeouts] = useState<readonly TimeoutRecord[]>([]);
  return {
    timeouts,
    // The request info is rebuilt from the method and the shortened URL alone, so neither the
    // query nor extra fields of the passed object stay in the history.
    addTimeout: ({ requestInfo: { method, absoluteUrl }, ...times }: TimeoutRecord) =>
      setTimeouts(current => [
        ...current,
        { ...times, requestInfo: { method, absoluteUrl: withoutQuery(absoluteUrl) } },
      ]),
  };
};

/** The API requests that timed out, oldest first. */
export const [TimeoutHistoryProvider, useTimeoutHistory] = createStateContext(useTimeoutHistoryState, {
  timeouts: [],
  addTimeout: () => {},
});
