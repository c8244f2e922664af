import { useVideoPlayer } from 'expo-video';
import { useState } from 'react';
import { useOnExpandVideo, useVideoOverlay } from '@/state/VideoOverlay';
import { type Opened, OpenVideo } from './OpenVideo';
import { videoRequestHeaders } from './videoRequestHeaders';

/** Preloads a video, paused and muted, until it is opened. */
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

/** Shows the overlay's video full screen, and preloads it as soon as a video plays inline. */
export const ExpandedVideoPlayer = () => {
  const { video, preload, reset } = useVideoOverlay();
  const [opened, setOpened] = useState<Opened>();

  useOnExpandVideo(expansion => setOpened(earlier => earlier ?? expansion));

  // Keep the open video until it is closed, even if another starts inline.
  const source = opened?.video.source ?? (preload ? video?.source : undefined);
  if (!source) return null;
  const onClosed = () => {
    setOpened(undefined);
    reset();
  };
  // The key prevents the player from carrying state over from the previous video.
  return <LoadedVideo key={source} source={source} opened={opened} onClosed={onClosed} />;
};
