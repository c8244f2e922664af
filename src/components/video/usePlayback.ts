/*
 * Turns a player into the state and actions that the full-screen controls use, converting its
 * seconds to milliseconds. Player events cause the renders. The first time the player is ready,
 * `start` takes over the inline position and play state, and `stop` later hands them back.
 */
import { useEvent } from 'expo';
import type { VideoPlayer } from 'expo-video';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { OverlaidVideo } from '@/state/VideoOverlay';

type Adjustments = Partial<
  Pick<VideoPlayer, 'currentTime' | 'muted' | 'playbackRate' | 'timeUpdateEventInterval'>
>;

/**
 * The player is controlled by assigning to its properties, and the type admits only the four used
 * here.
 */
const adjust = (player: VideoPlayer, adjustments: Adjustments) => {
  Object.assign(player, adjustments);
};

/** Resumes a video from its inline player's position. Positions and durations are in milliseconds. */
export const usePlayback = (player: VideoPlayer, video: OverlaidVideo) => {
  const { status } = useEvent(player, 'statusChange', { status: player.status });
  const { isPlaying } = useEvent(player, 'playingChange', { isPlaying: player.playing });
  const { currentTime } = useEvent(player, 'timeUpdate', {
    currentTime: player.currentTime,
    currentLiveTimestamp: null,
    currentOffsetFromLive: null,
    bufferedPosition: 0,
  });
  const [speed, setSpeed] = useState(1);
  const isLoaded = status === 'readyToPlay';
  const hasFailed = status === 'error';

  // The status can become ready again after buffering. Without this flag the video would then jump
  // back to its inline position.
  const hasStarted = useRef(false);
  const start = useEffectEvent(() => {
    // The player was preloaded muted. It sends no time updates until an interval is set, here four
    // a second.
    adjust(player, { currentTime: video.position / 1000, muted: false, timeUpdateEventInterval: 0.25 });
    if (video.state === 'playing') player.play();
  });
  useEffect(() => {
    if (!isLoaded || hasStarted.current) return;
    hasStarted.current = true;
    start();
  }, [isLoaded]);

  // While the player's duration is 0 or NaN, `||` falls back to the one that came with the video.
  return {
    isPlaying,
    isLoading: status === 'loading',
    hasFailed,
    position: currentTime * 1000,
    duration: player.duration * 1000 || video.duration,
    speed,
    setSpeed: (chosen: number) => {
      adjust(player, { playbackRate: chosen });
      setSpeed(chosen);
    },
    seek: (position: number) => adjust(player, { currentTime: position / 1000 }),
    playOrPause: () => {
      if (player.playing) player.pause();
      // Restart a video that has ended.
      else if (player.duration > 0 && player.duration - player.currentTime < 0.1) player.replay();
      else player.play();
    },
    /** Returns the position, and whether the inline player should resume. */
    stop: () => {
      // Read before pausing, since `playing` would otherwise be false. If `start` hasn't run, the
      // inline values still hold.
      const { playing, positionMillis } = hasStarted.current
        ? { playing: player.playing, positionMillis: player.currentTime * 1000 }
        : { playing: video.state === 'playing', positionMillis: video.position };
      player.pause();
      return { playing: playing && !hasFailed, positionMillis };
    },
  };
};
