import { createContext, use } from 'react';
import type { VellomireFrame } from '@/api/records/QuibEmbeds';
import { forwarded } from '@/utilities/forwardedContexts';

export type LaunchFrameParams = {
  frame?: VellomireFrame;
  frameUrl: string;
  quibHash: string;
  quibZun: number;
  /** The name of an Octicon. */
  icon?: string;
  title?: string;
};

type LaunchFrame = { launchFrame: (params: LaunchFrameParams) => void; closeFrame: () => void };

const outsideProvider = (): never => {
  throw new Error('Must be called in LaunchFrameContext');
};

export const LaunchFrameContext = forwarded(
  createContext<LaunchFrame>({ launchFrame: outsideProvider, closeFrame: outsideProvider }),
);

/** Opens an older frame in a sheet. Every feed row reads this, so it holds no state. */
export const useLaunchFrame = () => use(LaunchFrameContext);
