/*
 * Shows one picture and turns touches into its position and scale. Gestures write shared values
 * that the animated style reads, so movement needs no React render. Pinching, panning and double
 * tapping all finish in one function, which brings the picture back within its limits and reports
 * whether it is zoomed. That report decides which of the two drags is enabled, panning or swiping
 * to close, and tells the parent. The limits depend on the picture's size, taken from its metadata
 * until the loaded file gives the real one.
 */
import { Image } from 'expo-image';
import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { Octicons } from '@/components/glyphs/glyphSets';
import { imageRequestHeaders } from '@/components/images/imageRequestHeaders';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { doubleTapDuration } from '@/platform/doubleTapDuration';
import { describeImage, fitInside, type LightBoxImage } from './LightBoxImage';

const largestZoom = 5;
const doubleTapZoom = 2.5;
/**
 * Either one is enough to close: a drag of more than 90 points, or a shorter one that ends faster
 * than 800 points per second.
 */
const closingDistance = 90;
const closingVelocity = 800;
const motion = { duration: 200 };

type ZoomablePictureProps = {
  image: LightBoxImage;
  onTap: () => void;
  onSwipeToClose: () => void;
  /** While an image is zoomed, dragging pans it instead of changing the page. */
  onZoomChange: (isZoomed: boolean) => void;
  /** The progress of the swipe-to-close gesture, from 0 to 1. */
  pulled: SharedValue<number>;
};

const useGestures = (
  picture: { width: number; height: number },
  { onTap, onSwipeToClose, onZoomChange, pulled }: Omit<ZoomablePictureProps, 'image'>,
) => {
  const window = useWindowDimensions();
  // The size at zoom 1. In a window of 390×844, a picture of 1200×800 is drawn at 390×260.
  const drawn = fitInside(picture, window);
  // A copy of the zoom state for React, because enabling a gesture and the touch action are
  // decided while rendering.
  const [isZoomed, setIsZoomed] = useState(false);
  const zoom = useSharedValue(1);
  // Gesture events report the change since their start, so the values from that moment are kept as
  // the base.
  const startZoom = useSharedValue(1);
  const x = useSharedValue(0);
  const y = useSharedValue(0);
  const startX = useSharedValue(0);
  const startY = useSharedValue(0);
  const [mountedAt] = useState(Date.now);
  const touchedAt = useSharedValue(0);

  // Sets React state here and in the parent, so worklets must schedule it rather than call it.
  const reportZoom = (isLarger: boolean) => {
    setIsZoomed(isLarger);
    onZoomChange(isLarger);
  };

  /** Snaps back after a gesture: no empty space beside a zoomed image, and no scale below 1. */
  const settle = (target: number) => {
    'worklet';
    // How far the centre may move either way. At zoom 2.5 a picture drawn at 390×260 is 975×650:
    // in a window of 390×844 it may move 292.5 sideways, but not vertically, since it is still
    // lower than the window.
    const reachX = Math.max(0, (drawn.width * target - window.width) / 2);
    const reachY = Math.max(0, (drawn.height * target - window.height) / 2);
    zoom.set(withTiming(target, motion));
    x.set(withTiming(Math.min(reachX, Math.max(-reachX, x.get())), motion));
    y.set(withTiming(Math.min(reachY, Math.max(-reachY, y.get())), motion));
    // Uses the target because the zoom value itself has only begun to animate.
    scheduleOnRN(reportZoom, target > 1);
  };

  // From zoom 2, a scale of 1.5 gives 3. While the fingers are down the picture may shrink to 0.7,
  // and letting go brings it back to 1.
  const pinch = Gesture.Pinch()
    .onStart(() => startZoom.set(zoom.get()))
    .onUpdate(({ scale }) => zoom.set(Math.min(largestZoom, Math.max(0.7, startZoom.get() * scale))))
    .onEnd(() => settle(Math.max(1, zoom.get())));

  // The drag itself has no limits; its end pulls the picture back to the nearest allowed position.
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

  // Needs 12 points of vertical movement to begin and gives up after 12 horizontal ones, which
  // leaves sideways swipes to the pager.
  const pullAway = Gesture.Pan()
    .enabled(!isZoomed)
    .maxPointers(1)
    .activeOffsetY([-12, 12])
    .failOffsetX([-12, 12])
    .onUpdate(({ translationY }) => {
      y.set(translationY);
      // Pulling by 211 in a window 844 high gives 0.25. The absolute value makes up and down count
      // alike.
      pulled.set(Math.min(1, Math.abs(translationY) / window.height));
    })
    .onEnd(({ translationY, velocityY }, isDone) => {
      const isFar = Math.abs(translationY) > closingDistance || Math.abs(velocityY) > closingVelocity;
      // A cancelled gesture goes back to its place, however far it was.
      if (isDone && isFar) {
        // The picture leaves in the direction of the swipe while the gallery fades. The pull keeps
        // its value, so the backdrop doesn't return meanwhile.
        y.set(withTiming(Math.sign(translationY) * window.height, motion));
        scheduleOnRN(onSwipeToClose);
      } else {
        y.set(withTiming(0, motion));
        pulled.set(withTiming(0, motion));
      }
    });

  const doubleTap = Gesture.Tap()
    .numberOfTaps(2)
    .onEnd(event => {
      const target = zoom.get() > 1 ? 1 : doubleTapZoom;
      // Keeps the tapped point under the finger. In a window 390 wide, a tap at 95 is 100 left of
      // the centre; at zoom 2.5 that becomes 250, and the shift of 100 × 1.5 = 150 brings it back
      // to 100. When zooming out the factor is 0, which centres the picture. Both shifts must be
      // set before settling, which reads them.
      x.set((window.width / 2 - event.x) * (target - 1));
      y.set((window.height / 2 - event.y) * (target - 1));
      settle(target);
    });

  // Ignore drags, which change the page, and the second tap of a double tap that opened the gallery.
  const tap = Gesture.Tap()
    .maxDistance(10)
    .onBegin(() => touchedAt.set(Date.now()))
    .onEnd(() => {
      if (touchedAt.get() - mountedAt > doubleTapDuration) scheduleOnRN(onTap);
    });

  // The translation precedes the scale, so x and y are window points that the zoom doesn't
  // multiply, as the limits above assume.
  const style = useAnimatedStyle(() => ({
    transform: [{ translateX: x.get() }, { translateY: y.get() }, { scale: zoom.get() }],
  }));

  // The first gesture to activate cancels the others, except that pinching and panning work
  // together. A single tap waits until a double tap is ruled out.
  return {
    gesture: Gesture.Race(Gesture.Simultaneous(pinch, move), pullAway, Gesture.Exclusive(doubleTap, tap)),
    isZoomed,
    style,
  };
};

const Progress = ({ hasFailed }: { hasFailed: boolean }) => {
  const { colors } = useTheme();
  return (
    <View style={[StyleSheet.absoluteFill, styles.progress]}>
      {hasFailed ? (
        <>
          <Octicons name="image" size={32} color={colors.textMuted} />
          <Text2 color="muted">This picture didn't load</Text2>
        </>
      ) : (
        <LoadingIndicator />
      )}
    </View>
  );
};

/** One gallery page: pinch to zoom, swipe up or down to close. */
export const ZoomablePicture = ({ image, ...callbacks }: ZoomablePictureProps) => {
  const { address, thumbnail, size } = describeImage(image);
  // Starts with the metadata, so the limits are right before loading if the size is known. An
  // unknown size counts as filling the window.
  const [loadedSize, setLoadedSize] = useState(size);
  const [progress, setProgress] = useState<'loading' | 'loaded' | 'failed'>('loading');
  const { gesture, isZoomed, style } = useGestures(loadedSize, callbacks);
  // In a browser, pan-x leaves horizontal swipes to the page scroller; a zoomed picture takes
  // every direction for itself.
  return (
    <GestureDetector gesture={gesture} touchAction={isZoomed ? 'none' : 'pan-x'}>
      <Animated.View style={[StyleSheet.absoluteFill, style]}>
        {progress !== 'loaded' && <Progress hasFailed={progress === 'failed'} />}
        <Image
          accessible
          accessibilityLabel="Picture"
          source={{ uri: address, headers: imageRequestHeaders }}
          placeholder={thumbnail ? { uri: thumbnail, headers: imageRequestHeaders } : undefined}
          contentFit="contain"
          placeholderContentFit="contain"
          cachePolicy="memory-disk"
          recyclingKey={address}
          onLoad={({ source }) => {
            // Replaces the metadata, which may be missing, so that panning stops at the real
            // edges.
            setLoadedSize({ width: source.width, height: source.height });
            setProgress('loaded');
          }}
          onError={() => setProgress('failed')}
          draggable={false}
          style={StyleSheet.absoluteFill}
        />
      </Animated.View>
    </GestureDetector>
  );
};

const styles = StyleSheet.create({
  progress: { alignItems: 'center', justifyContent: 'center', gap: sizes.s3 },
});
