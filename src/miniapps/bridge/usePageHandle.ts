import { useRef } from 'react';
import type { PageHandle } from '@/platform/pageViewProps';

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
