import { NavigationContext } from '@react-navigation/native';
import { useEvent, useEventListener } from 'expo';
import { useVideoPlayer, type VideoPlayer } from 'expo-video';
import { type ComponentProps, type Ref, use, useEffect, useImperativeHandle } from 'react';
import { StyleSheet } from 'react-native';
import { videoRequestHeaders } from '@/components/video/videoRequestHeaders';
import { VideoView } from '@/platform/VideoView';

export type InlinePlayback = Pick<VideoPlayer, 'playing' | 'currentTime' | 'duration'>;

const mute = (player: VideoPlayer, isMuted: boolean) => {
  player.muted = isMuted;
};

/** The playing video itself, over its poster. It exists only while it plays: each one holds a decoder. */
export const InlineVideo = ({
  ref,
  uri,
  startAt,
  isLooping,
  isMuted,
  onLoaded,
  onProgress,
}: {
  ref: Ref<InlinePlayback>;
  uri: string;
  /** In seconds. */
  startAt: number;
  isLooping: boolean;
  isMuted: boolean;
  /** Gives the video's length, in seconds. */
  onLoaded: (seconds: number) => void;
  onProgress?: (seconds: number) => void;
}) => {
  const player = useVideoPlayer({ uri, ...videoRequestHeaders }, created => {
    created.loop = isLooping;
    created.muted = isMuted;
    created.currentTime = startAt;
    created.timeUpdateEventInterval = onProgress ? 1 : 0;
    created.play();
  });
  useImperativeHandle(ref, () => player, [player]);

  useEffect(() => mute(player, isMuted), [player, isMuted]);

  const { status } = useEvent(player, 'statusChange', { status: player.status });
  const isLoaded = status === 'readyToPlay';
  useEffect(() => {
    if (isLoaded) onLoaded(player.duration);
  }, [isLoaded, onLoaded, player]);
  useEventListener(player, 'timeUpdate', ({ currentTime }) => onProgress?.(currentTime));

  const navigation = use(NavigationContext);
  useEffect(() => navigation?.addListener('blur', () => player.pause()), [navigation, player]);

  return (
    <VideoView
      // The browser's view asks for the browser's player, which this is, though the types hide it.
      player={player as ComponentProps<typeof VideoView>['player']}
      style={StyleSheet.absoluteFill}
      contentFit="cover"
      nativeControls={false}
      surfaceType="textureView"
      pointerEvents="none"
    />
  );
};
