/*
 * Runs `usePlayback` against a hand-made player whose properties the tests read and change
 * directly. The hook learns of a status only when a test calls `become`, which uses `act` so that
 * effects have run before the next expectation. Together the tests follow position and play state
 * into full screen and back.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { VideoPlayer } from 'expo-video';
import { usePlayback } from './usePlayback';

/**
 * Only status changes are ever sent, so the tests check playing and position on the player itself,
 * not in the hook's result.
 */
const createPlayer = () => {
  const listeners = new Map<string, (event: object) => void>();
  const player = {
    status: 'loading',
    playing: false,
    currentTime: 0,
    duration: 0,
    play: () => {
      player.playing = true;
    },
    pause: () => {
      player.playing = false;
    },
    replay: () => {
      player.currentTime = 0;
      player.playing = true;
    },
    addListener: (name: string, listener: (event: object) => void) => {
      listeners.set(name, listener);
      return { remove: () => {} };
    },
  };
  const become = (status: 'readyToPlay' | 'error') => act(() => listeners.get('statusChange')?.({ status }));
  return { player, become };
};

const open = async (state: 'playing' | 'paused') => {
  const { player, become } = createPlayer();
  const video = {
    source: 'https://a.example/v',
    aspectRatio: 1,
    duration: 60_000,
    position: 12_000,
    state,
    measureAsync: async () => ({ x: 0, y: 0, width: 0, height: 0, pageX: 0, pageY: 0 }),
  };
  const { result } = await renderHook(() => usePlayback(player as unknown as VideoPlayer, video));
  return { player, become, playback: () => result.current };
};

test.each(['playing', 'paused'] as const)(
  'a video that is %s keeps that state in full screen and back inline',
  async state => {
    const playing = state === 'playing';
    const { player, become, playback } = await open(state);
    // Before loading, the player stands paused at 0, so these values can only come from the inline
    // video.
    expect(playback().stop()).toEqual({ playing, positionMillis: 12_000 });

    await become('readyToPlay');
    // The inline 12,000 milliseconds become 12 of the player's seconds.
    expect(player).toMatchObject({ playing, currentTime: 12, muted: false });
    player.currentTime = 15;
    expect(playback().stop()).toEqual({ playing, positionMillis: 15_000 });
    expect(player.playing).toBe(false);
  },
);

test('a video that fails to play is not resumed inline', async () => {
  const { become, playback } = await open('playing');
  await become('error');
  expect(playback()).toMatchObject({ hasFailed: true, isLoading: false });
  // The video was handed over as playing, so false here is due to the failure.
  expect(playback().stop().playing).toBe(false);
});

test('a finished video restarts', async () => {
  const { player, become, playback } = await open('paused');
  await become('readyToPlay');
  // With 0.05 seconds left, under the limit of 0.1, the video counts as ended.
  Object.assign(player, { duration: 60, currentTime: 59.95 });
  playback().playOrPause();
  expect(player).toMatchObject({ playing: true, currentTime: 0 });
  playback().playOrPause();
  expect(player.playing).toBe(false);
});
