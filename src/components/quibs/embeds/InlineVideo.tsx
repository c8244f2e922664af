/*
 * Drives one expo-video player from a given second and hands that live player to the parent
 * through the ref, so the parent can read position and duration at any moment. The player is
 * created first; effects then seek it and start it if the screen has focus. Load, failure and time
 * events flow back up through the callbacks, while navigation and app state decide when it pauses
 * and resumes.
 */
import { NavigationContext } from '@react-navigation/native';
import { useEvent, useEventListener } from 'expo';
import { useVideoPlayer, type VideoPlayer } from 'expo-video';
import { type Ref, use, useEffect, useImperativeHandle } from 'react';
import { StyleSheet } from 'react-native';
import { videoRequestHeaders } from '@/components/video/videoRequestHeaders';
import { VideoView } from '@/platform/VideoView';
import { useOnForeground } from '@/utilities/hooks';

export type InlinePlayback = Pick<VideoPlayer, 'playing' | 'currentTime' | 'duration'>;

const mute = (player: VideoPlayer, isMuted: boolean) => {
  player.muted = isMuted;
};

const seek = (player: VideoPlayer, seconds: number) => {
  player.currentTime = seconds;
};

/** The video, above its poster. Mounted only while playing, because each instance holds a decoder. */
export const InlineVideo = ({
  ref,
  uri,
  startAt,
  isLooping,
  isMuted,
  onLoaded,
  onFailed,
  onProgress,
}: {
  ref: Ref<InlinePlayback>;
  uri: string;
  /** In seconds. */
  startAt: number;
  isLooping: boolean;
  isMuted: boolean;
  /** Called with the duration in seconds. */
  onLoaded: (seconds: number) => void;
  onFailed: () => void;
  onProgress?: (seconds: number) => void;
}) => {
  // Without onProgress the interval is 0, which turns timeUpdate events off.
  const player = useVideoPlayer({ uri, ...videoRequestHeaders }, created => {
    created.loop = isLooping;
    created.muted = isMuted;
    created.timeUpdateEventInterval = onProgress ? 1 : 0;
  });
  useImperativeHandle(ref, () => player, [player]);

  useEffect(() => mute(player, isMuted), [player, isMuted]);
  // Wait for the view to mount: in browsers the video element does the playing.
  useEffect(() => seek(player, startAt), [player, startAt]);

  const { status } = useEvent(player, 'statusChange', { status: player.status });
  const isLoaded = status === 'readyToPlay';
  useEffect(() => {
    if (isLoaded) onLoaded(player.duration);
  }, [isLoaded, onLoaded, player]);
  // An onFailed that changes on each render runs this again while the status is still 'error', so
  // it has to tolerate repeated calls.
  useEffect(() => {
    if (status === 'error') onFailed();
  }, [status, onFailed]);
  useEventListener(player, 'timeUpdate', ({ currentTime }) => onProgress?.(currentTime));

  const navigation = use(NavigationContext);
  // Outside a navigator there is no context and playback starts at once; on an unfocused screen it
  // waits for the focus listener.
  useEffect(() => {
    if (navigation?.isFocused() ?? true) player.play();
  }, [navigation, player]);
  useEffect(() => navigation?.addListener('blur', () => player.pause()), [navigation, player]);
  useEffect(() => navigation?.addListener('focus', () => player.play()), [navigation, player]);
  // Phones pause the players of an app that leaves the screen, and never resume them.
  useOnForeground(() => {
    // An unloaded player has duration 0, and without the first test 0 - 0 < 0.1 would count as
    // ended. At 11.95 of 12 seconds the video stays stopped; at 4 it resumes.
    const hasEnded = player.duration > 0 && player.duration - player.currentTime < 0.1;
    if (!hasEnded && (navigation?.isFocused() ?? true)) player.play();
  });

  return (
    <VideoView
      player={player}
      style={StyleSheet.absoluteFill}
      contentFit="cover"
      nativeControls={false}
      surfaceType="textureView"
      pointerEvents="none"
    />
  );
};
