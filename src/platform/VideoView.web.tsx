import { VideoView as BrowserVideoView, type VideoViewProps } from 'expo-video';
import type { ComponentType, Ref, RefObject } from 'react';

type BrowserHandle = { nativeRef: RefObject<HTMLVideoElement | null> };

// The library types its browser view for a player that its own hook doesn't promise.
const Video = BrowserVideoView as ComponentType<VideoViewProps & { ref: Ref<BrowserHandle> }>;

/**
 * The library drops the promise of `play()`, which rejects for a dead URL or an interrupted start. The player's status
 * and events already report both.
 */
const catchPlayRejections = (handle: BrowserHandle | null) => {
  const video = handle?.nativeRef.current;
  if (video) video.play = () => HTMLMediaElement.prototype.play.call(video).catch(() => {});
};

/** A video element is as large as its film, wherever its edges are held, unless it is told its size. */
export const VideoView = ({ style, ...props }: VideoViewProps) => (
  <Video {...props} ref={catchPlayRejections} style={[{ width: '100%', height: '100%' }, style]} />
);
