import { useState } from 'react';
import { createStateContext } from '@/utilities/createStateContext';

export type TimeoutRecord = {
  requestInfo: { method: string; absoluteUrl: string };
  /** In milliseconds. */
  timeSinceRequestStart: number;
  timedOutAt: number;
};

// A query can hold a recovery token or a phone number, which have no place on a debugging screen.
const withoutQuery = (url: string) => url.replace(/[?#].*$/s, '');

const useTimeoutHistoryState = () => {
  const [timeouts, setTimeouts] = useState<readonly TimeoutRecord[]>([]);
  return {
    timeouts,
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
