import { useState } from 'react';
import { createStateContext } from '@/utilities/createStateContext';

const useVideoFeedSoundState = () => {
  const [videoFeedIsMuted, setVideoFeedIsMuted] = useState(true);
  return {
    videoFeedIsMuted,
    /** Returns whether the feed is muted now. */
    videoFeedToggleSound: () => {
      setVideoFeedIsMuted(!videoFeedIsMuted);
      return !videoFeedIsMuted;
    },
  };
};

/** The videos of all feeds are muted and unmuted together. */
export const [VideoFeedSoundProvider, useVideoFeedSound] = createStateContext(useVideoFeedSoundState, {
  videoFeedIsMuted: true,
  videoFeedToggleSound: () => true,
});
