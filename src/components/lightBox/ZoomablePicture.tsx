import { Image } from 'expo-image';
import { useState } from 'react';
import { StyleSheet, useWindowDimensions } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { imageRequestHeaders } from '@/components/images/imageRequestHeaders';
import { describeImage, fitInside, type LightBoxImage } from './LightBoxImage';

const largestZoom = 5;
const doubleTapZoom = 2.5;
const closingDistance = 90;
const closingVelocity = 800;
const motion = { duration: 200 };

type ZoomablePictureProps = {
  image: LightBoxImage;
  onTap: () => void;
  onSwipeToClose: () => void;
  /** While a picture is enlarged a finger moves it, and doesn't turn the page. */
  onZoomChange: (isZoomed: boolean) => void;
};

const useGestures = (
  picture: { width: number; height: number },
  { onTap, onSwipeToClose, onZoomChange }: Omit<ZoomablePictureProps, 'image'>,
) => {
  const window = useWindowDimensions();
  const drawn = fitInside(picture, window);
  const [isZoomed, setIsZoomed] = useState(false);
  const zoom = useSharedValue(1);
  const startZoom = useSharedValue(1);
  const x = useSharedValue(0);
  const y = useSharedValue(0);
  const startX = useSharedValue(0);
  const startY = useSharedValue(0);

  const reportZoom = (isLarger: boolean) => {
    setIsZoomed(isLarger);
    onZoomChange(isLarger);
  };

  /** Ends a movement: no empty space beside an enlarged picture, none smaller than the window. */
  const settle = (target: number) => {
    'worklet';
    const reachX = Math.max(0, (drawn.width * target - window.width) / 2);
    const reachY = Math.max(0, (drawn.height * target - window.height) / 2);
    zoom.set(withTiming(target, motion));
    x.set(withTiming(Math.min(reachX, Math.max(-reachX, x.get())), motion));
    y.set(withTiming(Math.min(reachY, Math.max(-reachY, y.get())), motion));
    scheduleOnRN(reportZoom, target > 1);
  };

  const pinch = Gesture.Pinch()
    .onStart(() => startZoom.set(zoom.get()))
    .onUpdate(({ scale }) => zoom.set(Math.min(largestZoom, Math.max(0.7, startZoom.get() * scale))))
    .onEnd(() => settle(Math.max(1, zoom.get())));

  const move = Gesture.Pan()
    .enabled(isZoomed)
    .onStart(() => {
      startX.set(x.get());
      startY.set(y.get());
    })
    .onUpdate(({ translationX, translationY }) => {
      x.set(startX.get() + translationX);
      y.set(startY.get() + translationY);
    })
    .onEnd(() => settle(zoom.get()));

  const pullAway = Gesture.Pan()
    .enabled(!isZoomed)
    .maxPointers(1)
    .activeOffsetY([-12, 12])
    .failOffsetX([-12, 12])
    .onUpdate(({ translationY }) => y.set(translationY))
    .onEnd(({ translationY, velocityY }) => {
      if (Math.abs(translationY) > closingDistance || Math.abs(velocityY) > closingVelocity) {
        y.set(withTiming(Math.sign(translationY) * window.height, motion));
        scheduleOnRN(onSwipeToClose);
      } else {
        y.set(withTiming(0, motion));
      }
    });

  const doubleTap = Gesture.Tap()
    .numberOfTaps(2)
    .onEnd(event => {
      const target = zoom.get() > 1 ? 1 : doubleTapZoom;
      x.set((window.width / 2 - event.x) * (target - 1));
      y.set((window.height / 2 - event.y) * (target - 1));
      settle(target);
    });

  const tap = Gesture.Tap().onEnd(() => scheduleOnRN(onTap));

  const style = useAnimatedStyle(() => ({
    transform: [{ translateX: x.get() }, { translateY: y.get() }, { scale: zoom.get() }],
  }));

  return {
    gesture: Gesture.Race(Gesture.Simultaneous(pinch, move), pullAway, Gesture.Exclusive(doubleTap, tap)),
    style,
  };
};

/** One page of the gallery: a picture that two fingers enlarge and a pull upwards or downwards closes. */
export const ZoomablePicture = ({ image, ...callbacks }: ZoomablePictureProps) => {
  const { address, thumbnail, size } = describeImage(image);
  const [loadedSize, setLoadedSize] = useState(size);
  const { gesture, style } = useGestures(loadedSize, callbacks);
  return (
    <GestureDetector gesture={gesture}>
      <Animated.View style={[StyleSheet.absoluteFill, style]}>
        <Image
          accessible
          accessibilityRole="image"
          accessibilityLabel="Picture"
          source={{ uri: address, headers: imageRequestHeaders }}
          placeholder={thumbnail ? { uri: thumbnail, headers: imageRequestHeaders } : undefined}
          contentFit="contain"
          placeholderContentFit="contain"
          cachePolicy="memory-disk"
          recyclingKey={address}
          onLoad={({ source }) => setLoadedSize({ width: source.width, height: source.height })}
          draggable={false}
          style={StyleSheet.absoluteFill}
        />
      </Animated.View>
    </GestureDetector>
  );
};
