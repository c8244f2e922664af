import { useEffect, useState } from 'react';
import { createStateContext } from '@/utilities/createStateContext';

export type Frame = { x: number; y: number; width: number; height: number; pageX: number; pageY: number };

export type OverlaidVideo = {
  source: string;
  aspectRatio: number;
  /** Milliseconds, like the position. */
  duration: number;
  position: number;
  state: 'playing' | 'paused';
  /** Measures the inline player's frame on screen. */
  measureAsync: () => Promise<Frame>;
};

type ExpandedVideo = {
  video: OverlaidVideo;
  onClose: (closed: { playing: boolean; positionMillis: number }) => void;
  /** The full-screen player may load the video, but not open yet. */
  preload: boolean;
};

type Expansion = ExpandedVideo & { hash: string };
type ExpandListener = (expansion: Expansion) => void;

type VideoOverlay = Partial<ExpandedVideo> & {
  expand: (expansion: Omit<Expansion, 'preload'> & { preload?: boolean }) => void;
  reset: () => void;
  onExpandVideo: (listener: ExpandListener) => () => void;
};

const useVideoOverlayState = (): VideoOverlay => {
  const [expanded, setExpanded] = useState<ExpandedVideo>();
  const [listeners] = useState(() => new Set<ExpandListener>());

  return {
    ...expanded,
    expand: ({ video, hash, onClose, preload = false }) => {
      setExpanded({ video, onClose, preload });
      if (preload) return;
      for (const listener of [...listeners]) listener({ video, hash, onClose, preload });
    },
    reset: () => setExpanded(undefined),
    onExpandVideo: listener => {
      listeners.add(listener);
      return () => {
        listeners.delete(listener);
      };
    },
  };
};

/** The video in the full-screen player. */
export const [VideoOverlayProvider, useVideoOverlay] = createStateContext(useVideoOverlayState, {
  expand: () => {},
  reset: () => {},
  onExpandVideo: () => () => {},
});

/** Every inline player pauses when a video is opened; the full-screen player opens it. */
export const useOnExpandVideo = (listener: ExpandListener) => {
  const { onExpandVideo } = useVideoOverlay();
  useEffect(() => onExpandVideo(listener), [onExpandVideo, listener]);
};
