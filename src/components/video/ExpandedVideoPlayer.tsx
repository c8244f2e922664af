import { useVideoPlayer } from 'expo-video';
import { useState } from 'react';
import { useOnExpandVideo, useVideoOverlay } from '@/state/VideoOverlay';
import { type Opened, OpenVideo } from './OpenVideo';
import { videoRequestHeaders } from './videoRequestHeaders';

/** A video that is loaded, paused and silent, until it is opened. */
const LoadedVideo = ({
  source,
  opened,
  onClosed,
}: {
  source: string;
  opened: Opened | undefined;
  onClosed: () => void;
}) => {
  const player = useVideoPlayer({ uri: source, ...videoRequestHeaders }, created => {
    created.muted = true;
  });
  return opened && <OpenVideo player={player} opened={opened} onClosed={onClosed} />;
};

/** Shows the video of the overlay state over the whole app, and loads it unseen as soon as one plays inline. */
export const ExpandedVideoPlayer = () => {
  const { video, preload, reset } = useVideoOverlay();
  const [opened, setOpened] = useState<Opened>();

  useOnExpandVideo(expansion => setOpened(earlier => earlier ?? expansion));

  // The open video stays until it is closed, whatever starts elsewhere meanwhile.
  const source = opened?.video.source ?? (preload ? video?.source : undefined);
  if (!source) return null;
  const onClosed = () => {
    setOpened(undefined);
    reset();
  };
  // A player that goes from one video to the next would begin with the state of the one before.
  return <LoadedVideo key={source} source={source} opened={opened} onClosed={onClosed} />;
};
