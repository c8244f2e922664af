import { NavigationRouteContext } from '@react-navigation/native';
import { use, useEffect, useState } from 'react';
import { createStateContext } from '@/utilities/createStateContext';
import { useUserAppContext } from './UserAppContext';
import { createVideoFeedPlayback, type Player, type ViewChange } from './videoFeedPlayback';

/** An item is in sight once it is wholly visible or covers most of the list. */
export const enterLeaveViewabilityConfig = {
  minimumViewTime: 100,
  viewAreaCoveragePercentThreshold: 70,
};

export const majorityVisibileViewabilityConfig = {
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

/** Which of the videos that scroll by plays on its own. */
export const [VideoFeedViewablilityProvider, useVideoFeedPlayback] = createStateContext(usePlaybackByScreen, {
  register: () => () => {},
  createViewabilityPairs: () => [],
});

const useScreenKey = () => use(NavigationRouteContext)?.key ?? '';

type VideoInFeed = { hash: string; play: () => void; pause: () => void };

/** Puts the calling player under the control of the lists, if the user's videos may start by themselves. */
export const useVideoFeedViewablility = ({ hash, play, pause }: VideoInFeed) => {
  const { register } = useVideoFeedPlayback();
  const { enabledVideoAutoplay } = useUserAppContext();
  const screenKey = useScreenKey();
  useEffect(
    () => (enabledVideoAutoplay ? register(screenKey, hash, { play, pause }) : undefined),
    [register, enabledVideoAutoplay, screenKey, hash, play, pause],
  );
};

/** What a list of quibs installs so that its videos can start by themselves. */
export const useVideoFeedViewablilityPairs = () => {
  const { createViewabilityPairs } = useVideoFeedPlayback();
  const screenKey = useScreenKey();
  return useState(() => createViewabilityPairs(screenKey))[0];
};
