/*
 * Shows a full-screen gallery above the app and gives the components inside the provider a
 * function to open it. The provider holds the presented images, the header's visibility and the
 * opacity, while the gallery itself holds the current page and the zoom state. The header, a back
 * press and a swipe all end in the same close function, which fades the gallery out and unmounts
 * it afterwards.
 */
import { createContext, type PropsWithChildren, use, useRef, useState } from 'react';
import { type HostInstance, StyleSheet, View } from 'react-native';
import Animated, {
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { initialWindowMetrics, SafeAreaProvider } from 'react-native-safe-area-context';
import { scheduleOnRN } from 'react-native-worklets';
import { useTheme } from '@/components/theme/ThemeProvider';
import { ToastHost } from '@/components/toasts/ToastHost';
import { Pager } from '@/platform/Pager';
import { useBackPress } from '@/platform/useBackPress';
import { useModalFocus } from '@/platform/useModalFocus';
import { addressOf, type LightBoxImage } from './LightBoxImage';
import { LightboxHeader } from './LightboxHeader';
import { ZoomablePicture } from './ZoomablePicture';

type Presentation = { images: readonly LightBoxImage[]; initialIndex: number };

/**
 * The default does nothing, so a component rendered without the provider can still call it.
 */
const LightBoxContext = createContext({ presentLightBox: (_presentation: Presentation) => {} });

/** The app-wide full-screen gallery. */
export const useLightBox = () => use(LightBoxContext);

const fadeDuration = 100;

const Gallery = ({
  images,
  initialIndex,
  opacity,
  isHeaderShown,
  toggleHeader,
  close,
}: Presentation & {
  opacity: SharedValue<number>;
  isHeaderShown: boolean;
  toggleHeader: () => void;
  close: () => void;
}) => {
  const { colors } = useTheme();
  const layer = useRef<HostInstance>(null);
  // Decides which picture the header saves and which pages are mounted: at index 3 only pages 2, 3
  // and 4 have a picture, the others are empty boxes.
  const [index, setIndex] = useState(initialIndex);
  // Reported by the zoomed page. It stops the pager, which would otherwise take the drags meant
  // for panning.
  const [isZoomed, setIsZoomed] = useState(false);
  // Written by the swipe of the current page and read here, without a React render for each
  // movement.
  const pulled = useSharedValue(0);
  const fade = useAnimatedStyle(() => ({ opacity: opacity.get() }));
  // Only the backdrop follows the pull: at 0.25 it has an opacity of 0.75, and the app shows
  // through behind the picture.
  const fadeOnPull = useAnimatedStyle(() => ({ opacity: 1 - pulled.get() }));

  useBackPress(close);
  useModalFocus(layer, true);

  return (
    <Animated.View
      ref={layer}
      accessibilityViewIsModal
      role="dialog"
      aria-modal
      style={[StyleSheet.absoluteFill, fade]}
    >
      <Animated.View style={[StyleSheet.absoluteFill, { backgroundColor: colors.bgAppStart }, fadeOnPull]} />
      <Pager
        initialPage={initialIndex}
        offscreenPageLimit={1}
        scrollEnabled={!isZoomed}
        onPageSelected={setIndex}
        style={styles.fill}
      >
        {images.map((image, page) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a gallery can contain the same image twice
          <View key={page} style={styles.fill} aria-hidden={page !== index}>
            {Math.abs(page - index) <= 1 && (
              <ZoomablePicture
                image={image}
                onTap={toggleHeader}
                onSwipeToClose={close}
                onZoomChange={setIsZoomed}
                pulled={pulled}
              />
            )}
          </View>
        ))}
      </Pager>
      <LightboxHeader dismissLightbox={close} imageUrl={addressOf(images[index])} isVisible={isHeaderShown} />
    </Animated.View>
  );
};

export const LightBoxProvider = ({ children }: PropsWithChildren) => {
  const [presentation, setPresentation] = useState<Presentation & { id: number }>();
  const [isHeaderShown, setIsHeaderShown] = useState(true);
  // Kept outside the gallery because opening and closing both drive it, and a new animation on the
  // same value interrupts the one before.
  const opacity = useSharedValue(1);

  const presentLightBox = ({ images, initialIndex }: Presentation) => {
    // Must come before the new state, or a gallery could first appear at the full opacity left by
    // an earlier one.
    opacity.set(0);
    // The id is the gallery's key. Raising it remounts the gallery when another is still open, so
    // the page, zoom and pull start afresh.
    setPresentation(earlier => ({ images, initialIndex, id: (earlier?.id ?? 0) + 1 }));
    opacity.set(withTiming(1, { duration: fadeDuration }));
  };

  const remove = () => setPresentation(undefined);
  // The images stay mounted until the fade is over. Its callback runs on the UI thread, from which
  // React state can't be set directly, so the removal is scheduled on the React Native thread.
  const close = () =>
    opacity.set(
      withTiming(0, { duration: fadeDuration }, hasEnded => {
        // An interrupted fade means that another gallery has replaced this one.
        if (hasEnded) scheduleOnRN(remove);
      }),
    );

  // The app's children stay in the same place in the tree whether a gallery is open or not, so
  // they keep their state. An empty list of images opens nothing.
  return (
    <LightBoxContext value={{ presentLightBox }}>
      {children}
      {!!presentation?.images.length && (
        // Rendered outside the app's own safe area provider.
        <SafeAreaProvider initialMetrics={initialWindowMetrics} style={StyleSheet.absoluteFill}>
          <ToastHost>
            <Gallery
              key={presentation.id}
              images={presentation.images}
              initialIndex={presentation.initialIndex}
              opacity={opacity}
              isHeaderShown={isHeaderShown}
              toggleHeader={() => setIsHeaderShown(isShown => !isShown)}
              close={close}
            />
          </ToastHost>
        </SafeAreaProvider>
      )}
    </LightBoxContext>
  );
};

const styles = StyleSheet.create({ fill: { flex: 1 } });
