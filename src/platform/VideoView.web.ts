import { VideoView as BrowserVideoView, type VideoViewProps } from 'expo-video';
import type { ComponentType } from 'react';

/** The library types its browser view for a player that its own hook doesn't promise. */
export const VideoView = BrowserVideoView as ComponentType<VideoViewProps>;
