import { useWindowDimensions } from 'react-native';
import { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import type { OverlaidVideo } from '@/app/contexts/VideoOverlay';
import { easing } from '@/components/theme/easing';
import { coverBox, fullScreenBox } from './videoFrame';

export const motion = { duration: 200, easing };

/** The place of the inline player, or nothing when it can't be told any more. */
const measure = async ({ measureAsync }: OverlaidVideo) => {
  try {
    const { pageX, pageY, width, height } = await measureAsync();
    return width > 0 && height > 0 ? { x: pageX, y: pageY, width, height } : undefined;
  } catch {
    return undefined;
  }
};

/** Grows the video out of its inline place and back into it; where there is none, it fades. */
export const useExpansion = (video: OverlaidVideo) => {
  const window = useWindowDimensions();
  const box = fullScreenBox(video.aspectRatio, window);
  const progress = useSharedValue(0);
  const pulled = useSharedValue(0);
  const start = useSharedValue<ReturnType<typeof coverBox> | undefined>(undefined);

  const aim = async () => {
    const inline = await measure(video);
    start.set(inline && coverBox(box, inline));
  };
  const open = async () => {
    await aim();
    progress.set(withTiming(1, motion));
  };
  const shrink = async (onEnd: () => void) => {
    await aim();
    progress.set(withTiming(0, motion, () => scheduleOnRN(onEnd)));
    pulled.set(withTiming(0, motion));
  };

  const videoStyle = useAnimatedStyle(() => {
    const from = start.get();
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
  const backgroundStyle = useAnimatedStyle(() => ({
    opacity: progress.get() * Math.max(0, 1 - Math.abs(pulled.get()) / window.height),
  }));

  return { box, open, shrink, pulled, videoStyle, backgroundStyle };
};
