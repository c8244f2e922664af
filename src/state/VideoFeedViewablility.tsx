import { useEffect, useState } from 'react';
import { createStateContext } from '@/utilities/createStateContext';
import { useUserAppContext } from './UserAppContext';
import { createVideoFeedPlayback, type ViewChange } from './videoFeedPlayback';

/** An item is in sight once it is wholly visible or covers most of the list. */
export const enterLeaveViewabilityConfig = {
  minimumViewTime: 100,
  viewAreaCoveragePercentThreshold: 70,
};

export const majorityVisibileViewabilityConfig = {
  minimumViewTime: 500,
  itemVisiblePercentThreshold: 90,
};

const createPlaybackOfLists = () => {
  const playback = createVideoFeedPlayback();
  return {
    register: playback.register,
    viewabilityPairs: [
      {
        viewabilityConfig: enterLeaveViewabilityConfig,
        onViewableItemsChanged: ({ changed }: { changed: ViewChange[] }) =>
          playback.handleEnterOrLeave(changed),
      },
      {
        viewabilityConfig: majorityVisibileViewabilityConfig,
        onViewableItemsChanged: ({ changed }: { changed: ViewChange[] }) =>
          playback.handleMajorityVisible(changed),
      },
    ],
  };
};

const usePlaybackOfLists = () => useState(createPlaybackOfLists)[0];

/** Which of the videos that scroll by plays on its own. */
export const [VideoFeedViewablilityProvider, useVideoFeedPlayback] = createStateContext(usePlaybackOfLists, {
  register: () => () => {},
  viewabilityPairs: [],
});

type VideoInFeed = { hash: string; play: () => void; pause: () => void };

/** Puts the calling player under the control of the lists, if the user's videos may start by themselves. */
export const useVideoFeedViewablility = ({ hash, play, pause }: VideoInFeed) => {
  const { register } = useVideoFeedPlayback();
  const { enabledVideoAutoplay } = useUserAppContext();
  useEffect(
    () => (enabledVideoAutoplay ? register(hash, { play, pause }) : undefined),
    [register, enabledVideoAutoplay, hash, play, pause],
  );
};

/** What a list of quibs installs so that its videos can start by themselves. */
export const useVideoFeedViewablilityPairs = () => useVideoFeedPlayback().viewabilityPairs;
