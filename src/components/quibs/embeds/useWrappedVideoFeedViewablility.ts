import { useEffect, useState } from 'react';
import { useDataSaver } from '@/account/DataSaver';
import { useVideoFeedViewablility } from '@/state/VideoFeedViewablility';
import { useOnExpandVideo } from '@/state/VideoOverlay';
import { useAsyncFlag, useLatest } from '@/utilities/hooks';

type Controls = { quibHash: string; start: () => void; stop: () => void };

/** Lets lists start and stop a player as it scrolls, and stops it when any video opens full screen. */
export const useWrappedVideoFeedViewablility = ({ quibHash, start, stop }: Controls) => {
  // A changed setting only affects players mounted afterwards.
  const mayAutoplay = useAsyncFlag(useDataSaver().shouldAutoPlayVideos);
  // Lists and overlay keep these for as long as the player is mounted.
  const latest = useLatest({ start, stop });
  const [isChosen, setIsChosen] = useState(false);
  const [controls] = useState(() => ({
    play: () => setIsChosen(true),
    pause: () => {
      setIsChosen(false);
      latest.current.stop();
    },
  }));
  // The list may choose this video before the setting has been read.
  useEffect(() => {
    if (isChosen && mayAutoplay) latest.current.start();
  }, [isChosen, mayAutoplay, latest]);
  useVideoFeedViewablility({ hash: quibHash, ...controls });
  useOnExpandVideo(controls.pause);
};
