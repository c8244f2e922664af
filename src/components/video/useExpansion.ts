/*
 * Animates a video between its inline frame and the full window. `progress` runs from 0 (inline)
 * to 1 (full screen) and `pulled` adds the finger's downward offset, and both styles follow these
 * shared values without a render. Opening and shrinking each measure first, so the video returns
 * to where the inline player is by then. With no measurement, `start` is undefined and the video
 * fades instead.
 */
import { useRef } from 'react';
import { type HostInstance, useWindowDimensions } from 'react-native';
import { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { easing } from '@/components/theme/easing';
import type { OverlaidVideo } from '@/state/VideoOverlay';
import { coverBox, fullScreenBox } from './videoFrame';

export const motion = { duration: 200, easing };

/** In a wide window the app, and so this layer, is offset into a centred column. */
const measureOrigin = (layer: HostInstance) =>
  new Promise<{ x: number; y: number }>(resolve =>
    layer.measure((_x, _y, _width, _height, pageX, pageY) => resolve({ x: pageX, y: pageY })),
  );

/** The inline player's frame relative to the layer, or undefined if it can't be measured. */
const measure = async ({ measureAsync }: OverlaidVideo, layer: HostInstance | null) => {
  if (!layer) return undefined;
  try {
    // Both are page positions, and their difference is relative to the layer: a player at x = 320
    // in a layer that begins at 300 gets x = 20.
    const [{ pageX, pageY, width, height }, { x, y }] = await Promise.all([
      measureAsync(),
      measureOrigin(layer),
    ]);
    // A frame without area would scale the video to nothing, so it counts as not measured.
    return width > 0 && height > 0 ? { x: pageX - x, y: pageY - y, width, height } : undefined;
  } catch {
    return undefined;
  }
};

/** Animates the video from and back to its inline frame, or fades it if there is none. */
export const useExpansion = (video: OverlaidVideo) => {
  const window = useWindowDimensions();
  const layer = useRef<HostInstance>(null);
  const box = fullScreenBox(video.aspectRatio, window);
  const progress = useSharedValue(0);
  const pulled = useSharedValue(0);
  const start = useSharedValue<ReturnType<typeof coverBox> | undefined>(undefined);

  const aim = async () => {
    const inline = await measure(video, layer.current);
    start.set(inline && coverBox(box, inline));
  };
  const open = async () => {
    // `start` has to be set before `progress` moves, or the first frames would begin in the wrong
    // place.
    await aim();
    progress.set(withTiming(1, motion));
  };
  const shrink = async (onEnd: () => void) => {
    await aim();
    // The callback runs on the UI thread, hence the scheduling. It also runs when the animation is
    // interrupted, so `onEnd` is still called.
    progress.set(withTiming(0, motion, () => scheduleOnRN(onEnd)));
    pulled.set(withTiming(0, motion));
  };

  const videoStyle = useAnimatedStyle(() => {
    const from = start.get();
    // With a `from` of translateX -80 and scale 0.5, progress 0 gives exactly that, 0.5 gives -40
    // and 0.75, and 1 leaves the video untransformed.
    const distance = 1 - progress.get();
    return {
      opacity: from ? 1 : progress.get(),
      transform: [
        { translateX: (from?.translateX ?? 0) * distance },
        { translateY: (from?.translateY ?? 0) * distance + pulled.get() },
        { scale: 1 + ((from?.scale ?? 1) - 1) * distance },
      ],
    };
  });
  // Pulling reveals the app behind: 200 down in a window 800 high leaves an opacity of 0.75.
  const backgroundStyle = useAnimatedStyle(() => ({
    opacity: progress.get() * Math.max(0, 1 - Math.abs(pulled.get()) / window.height),
  }));

  return { layer, open, shrink, pulled, videoStyle, backgroundStyle };
};
