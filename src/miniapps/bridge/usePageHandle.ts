import { useRef } from 'react';
import type { PageHandle } from '@/platform/pageViewProps';
import { sleep } from '@/utilities/scheduling';

/** In milliseconds. */
const reportDelay = 500;

/**
 * A phone may report only when the app is in front again that it has ended the page that asked. A wallet app's answer to a
 * payment waits for that, or the next page would have it made again.
 */
export const awaitPageReport = () => sleep(reportDelay);

/** For a `PageView` whose page asks for payments. */
export const usePageHandle = () => {
  const page = useRef<PageHandle>(null);
  const restarts = useRef(0);
  return {
    page,
    onRestart: () => {
      restarts.current += 1;
    },
    /** Call it when the page asks. The result tells whether that page is still there to hear the answer. */
    followPage: () => {
      const { current: restartsBefore } = restarts;
      return () => !!page.current && restarts.current === restartsBefore;
    },
  };
};
