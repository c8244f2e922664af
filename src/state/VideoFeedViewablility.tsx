import { NavigationRouteContext } from '@react-navigation/native';
import { use, useEffect, useState } from 'react';
import { createStateContext } from '@/utilities/createStateContext';
import { useUserAppContext } from './UserAppContext';
import { createVideoFeedPlayback, type Player, type ViewChange } from './videoFeedPlayback';

/** An item is viewable once it is fully visible or covers most of the viewport. */
const enterLeaveViewabilityConfig = {
  minimumViewTime: 100,
  viewAreaCoveragePercentThreshold: 70,
};

const majorityVisibileViewabilityConfig = {
  minimumViewTime: 500,
  itemVisiblePercentThreshold: 90,
};

/** Each screen has its own current video: a thread shows the same quib as the feed below it in the stack. */
const createPlaybackByScreen = () => {
  const screens = new Map<string, ReturnType<typeof createVideoFeedPlayback>>();
  return {
    register: (screenKey: string, hash: string, player: Player) => {
      const playback = screens.get(screenKey) ?? createVideoFeedPlayback();
      screens.set(screenKey, playback);
      const unregister = playback.register(hash, player);
      return () => {
        unregister();
        if (playback.isEmpty()) screens.delete(screenKey);
      };
    },
    createViewabilityPairs: (screenKey: string) => [
      {
        viewabilityConfig: enterLeaveViewabilityConfig,
        onViewableItemsChanged: ({ changed }: { changed: ViewChange[] }) =>
          screens.get(screenKey)?.handleEnterOrLeave(changed),
      },
      {
        viewabilityConfig: majorityVisibileViewabilityConfig,
        onViewableItemsChanged: ({ changed }: { changed: ViewChange[] }) =>
          screens.get(screenKey)?.handleMajorityVisible(changed),
      },
    ],
  };
};

const usePlaybackByScreen = () => useState(createPlaybackByScreen)[0];

const [VideoFeedViewablilityProvider, useVideoFeedPlayback] = createStateContext(usePlaybackByScreen, {
  register: () => () => {},
  createViewabilityPairs: () => [],
});

/** Decides which visible video autoplays. */
export { VideoFeedViewablilityProvider };

const useScreenKey = () => use(NavigationRouteContext)?.key ?? '';

type VideoInFeed = { hash: string; play: () => void; pause: () => void };

/** Lets lists control the calling player, if the user allows autoplay. */
export const useVideoFeedViewablility = ({ hash, play, pause }: VideoInFeed) => {
  const { register } = useVideoFeedPlayback();
  const { enabledVideoAutoplay } = useUserAppContext();
  const screenKey = useScreenKey();
  useEffect(
    () => (enabledVideoAutoplay ? register(screenKey, hash, { play, pause }) : undefined),
    [register, enabledVideoAutoplay, screenKey, hash, play, pause],
  );
};

/** The viewability pairs that a quib list needs for autoplay. */
export const useVideoFeedViewablilityPairs = () => {
  const { createViewabilityPairs } = useVideoFeedPlayback();
  const screenKey = useScreenKey();
  return useState(() => createViewabilityPairs(screenKey))[0];
};
