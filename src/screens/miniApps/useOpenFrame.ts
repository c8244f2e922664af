import type { FrameDetails } from '@/api/records/FrameDetails';
import { configOfFrame, useLaunchFrame } from '@/components/miniApps/useLaunchFrame';

/** Launches a mini app from one of the tab's lists. */
export const useOpenFrame = (frame: FrameDetails) => {
  const launchFrame = useLaunchFrame();
  return () =>
    launchFrame({ config: configOfFrame(frame), author: frame.author, context: { type: 'launcher' } });
};
