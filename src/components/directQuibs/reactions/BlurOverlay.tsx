/*
 * Shows whatever children are in the shared overlay state above a blurred app, as a modal dialog.
 * Setting the children opens it, and clearing them, by a press beside them or the back button,
 * unmounts it.
 */
import { BlurView } from 'expo-blur';
import { type PropsWithChildren, useRef } from 'react';
import { type HostInstance, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Press } from '@/components/buttons/Press';
import { ErrorBoundary } from '@/components/screen/ErrorBoundary';
import { trackError } from '@/errors/trackError';
import { useBackPress } from '@/platform/useBackPress';
import { useModalFocus } from '@/platform/useModalFocus';
import { useBlurOverlay } from '@/state/BlurOverlay';
import { useHasLasted } from '@/utilities/hooks';
import { DirectQuibReactionPrompt } from './DirectQuibReactionPrompt';

/**
 * In milliseconds. It times both the fade and the period in which presses are blocked.
 */
const fadeDuration = 150;
const fadeIn = { animationName: { from: { opacity: 0 } }, animationDuration: fadeDuration };

const Layer = ({ close, children }: PropsWithChildren<{ close: () => void }>) => {
  const layer = useRef<HostInstance>(null);
  // In a browser the tap that opened the overlay ends with a click, which must not press anything in it.
  const isSettled = useHasLasted(true, fadeDuration);
  useBackPress(close);
  useModalFocus(layer, true);
  // Later siblings lie on top. The full-size Close press is under the children, so it catches only
  // taps that miss them, and it still works if they fail to render. The temporary empty view
  // covers both until the layer has settled.
  return (
    <View
      ref={layer}
      role="dialog"
      aria-label="Message options"
      aria-modal
      accessibilityViewIsModal
      style={StyleSheet.absoluteFill}
    >
      <BlurView tint="dark" intensity={40} style={StyleSheet.absoluteFill} />
      <Animated.View style={[StyleSheet.absoluteFill, fadeIn]}>
        <Press
          accessibilityLabel="Close"
          hitSlop={0}
          pressedStyle={null}
          style={StyleSheet.absoluteFill}
          onPress={close}
        />
        <ErrorBoundary onError={trackError} renderFailure={() => null}>
          {children}
        </ErrorBoundary>
      </Animated.View>
      {!isSettled && <View style={StyleSheet.absoluteFill} />}
      <DirectQuibReactionPrompt />
    </View>
  );
};

/** Blurs the whole app while one message is singled out. */
export const BlurOverlay = () => {
  const { blurOverlayChildren, setBlurOverlayChildren } = useBlurOverlay();
  // Each opening mounts a new Layer, which starts the fade and the blocking period afresh.
  return blurOverlayChildren && <Layer close={() => setBlurOverlayChildren()}>{blurOverlayChildren}</Layer>;
};
