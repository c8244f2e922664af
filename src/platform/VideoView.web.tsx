import { VideoView as BrowserVideoView, type VideoViewProps } from 'expo-video';
import type { ComponentType, Ref, RefObject } from 'react';

type BrowserHandle = { nativeRef: RefObject<HTMLVideoElement | null> };

// The library's web view expects a player type that its own hook doesn't return.
const Video = BrowserVideoView as ComponentType<VideoViewProps & { ref: Ref<BrowserHandle> }>;

/**
 * The library drops the promise of `play()`, which rejects for a dead URL or an interrupted start. The player's status
 * and events already report both.
 */
const catchPlayRejections = (handle: BrowserHandle | null) => {
  const video = handle?.nativeRef.current;
  if (video) video.play = () => HTMLMediaElement.prototype.play.call(video).catch(() => {});
};

/** Without an explicit size, a video element takes its intrinsic size even when its edges are pinned. */
export const VideoView = ({ style, ...props }: VideoViewProps) => (
  <Video {...props} ref={catchPlayRejections} style={[{ width: '100%', height: '100%' }, style]} />
);
