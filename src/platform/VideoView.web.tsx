import { VideoView as BrowserVideoView, type VideoViewProps } from 'expo-video';
import type { ComponentType } from 'react';

// The library types its browser view for a player that its own hook doesn't promise.
const Video = BrowserVideoView as ComponentType<VideoViewProps>;

/** A video element is as large as its film, wherever its edges are held, unless it is told its size. */
export const VideoView = ({ style, ...props }: VideoViewProps) => (
  <Video {...props} style={[{ width: '100%', height: '100%' }, style]} />
);
