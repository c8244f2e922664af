/*
 * Shows one video over its whole parent, from growing out of the inline frame to shrinking back
 * into it. `usePlayback` supplies the player's state, `useExpansion` the animation, and the
 * component connects both to the controls, the speed sheet and the gestures. The close button, a
 * back press, a long enough pull and a playback failure all end in `close`. That stops the player,
 * hands its state to `onClose`, and calls `onClosed` after the animation, so the parent must keep
 * this mounted until then.
 */
import type { VideoPlayer } from 'expo-video';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { type SharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { SelectOne } from '@/components/fields/SelectOne';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { BottomSheetHeader } from '@/components/sheets/BottomSheetHeader';
import { BottomSheetHost } from '@/components/sheets/BottomSheetHost';
import { BottomSheetModal } from '@/components/sheets/BottomSheetModal';
import { useBottomSheetModalRef } from '@/components/sheets/useBottomSheetModalRef';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useBackPress } from '@/platform/useBackPress';
import { useModalFocus } from '@/platform/useModalFocus';
import { VideoView } from '@/platform/VideoView';
import type { OverlaidVideo } from '@/state/VideoOverlay';
import { useOnForeground, useOnMount } from '@/utilities/hooks';
import { motion, useExpansion } from './useExpansion';
import { usePlayback } from './usePlayback';
import { VideoControls } from './VideoControls';

const controlsDuration = 3000;
/**
 * How far down a pull must have gone on release to close the video: 90 springs back, 91 closes.
 */
const closingDistance = 90;
const speeds = [0.5, 1, 1.25, 1.5, 2];

/**
 * `onClose` runs as closing begins and receives what the inline player needs to carry on. The
 * separate `onClosed` prop follows once the animation is over.
 */
export type Opened = {
  video: OverlaidVideo;
  onClose: (closed: { playing: boolean; positionMillis: number }) => void;
};

/**
 * Moves the video with a downward drag. The pan starts after 12 points down and fails after 20
 * sideways, so a tap still reaches the Pressable inside. The callbacks are worklets, so `onEnd`
 * has to be scheduled on the React Native thread.
 */
const usePullDown = (pulled: SharedValue<number>, onEnd: () => void) => {
  'use memo';
  return Gesture.Pan()
    .activeOffsetY(12)
    .failOffsetX([-20, 20])
    .onUpdate(({ translationY }) => pulled.set(Math.max(0, translationY)))
    .onEnd(({ translationY }, isDone) => {
      // `isDone` is false for a cancelled gesture, which springs back however far it went. A
      // closing pull leaves `pulled` as it is, and `shrink` animates it to 0 from there.
      if (isDone && translationY > closingDistance) scheduleOnRN(onEnd);
      else pulled.set(withTiming(0, motion));
    });
};

/** Auto-hides the controls while the video plays without interaction. */
const useControls = (isPlaying: boolean) => {
  const [areShown, setAreShown] = useState(true);
  const [isHeld, setIsHeld] = useState(false);
  useEffect(() => {
    // Any change to these three values clears the timer and starts a full one. Letting go of the
    // seek bar after a long drag therefore leaves the controls up for another 3 seconds.
    if (!areShown || !isPlaying || isHeld) return;
    const timer = setTimeout(() => setAreShown(false), controlsDuration);
    return () => clearTimeout(timer);
  }, [areShown, isPlaying, isHeld]);
  // Phones pause the video of an app that leaves the screen, and it would stand still without any button.
  useOnForeground(() => setAreShown(true));
  return {
    areShown,
    toggle: () => setAreShown(shown => !shown),
    hide: () => setAreShown(false),
    setIsHeld,
  };
};

/** The full-screen video with its controls. */
export const OpenVideo = ({
  player,
  opened: { video, onClose },
  onClosed,
}: {
  player: VideoPlayer;
  opened: Opened;
  onClosed: () => void;
}) => {
  const { colors } = useTheme();
  const toast = useRootToast();
  const speedSheet = useBottomSheetModalRef();
  const playback = usePlayback(player, video);
  const { hasFailed } = playback;
  const controls = useControls(playback.isPlaying);
  const { layer, open, shrink, pulled, videoStyle, backgroundStyle } = useExpansion(video);

  // Opening waits for mount because it measures `layer`, whose ref is empty during the first
  // render.
  useOnMount(open);

  // A ref takes effect at once, where state would wait for a render. It keeps a second trigger,
  // such as a failure during the shrinking, from calling `onClose` twice.
  const isClosing = useRef(false);
  const close = () => {
    if (isClosing.current) return;
    isClosing.current = true;
    controls.hide();
    onClose(playback.stop());
    // `onClosed` makes the parent unmount this component, so it may only run when the shrinking is
    // over.
    void shrink(onClosed);
  };
  useBackPress(close);
  useModalFocus(layer, true);

  // An effect event sees the latest `close` without being a dependency, so the effect below reruns
  // only when `hasFailed` changes.
  const giveUp = useEffectEvent(() => {
    toast.show('Unable to play video', { type: 'danger' });
    close();
  });
  useEffect(() => {
    if (hasFailed) giveUp();
  }, [hasFailed]);

  const chooseSpeed = (speed: number) => {
    playback.setSpeed(speed);
    speedSheet.current?.close();
  };

  const pullDown = usePullDown(pulled, close);

  return (
    <View ref={layer} style={StyleSheet.absoluteFill} accessibilityViewIsModal role="dialog" aria-modal>
      <BottomSheetHost>
        <Animated.View
          style={[StyleSheet.absoluteFill, { backgroundColor: colors.textDark }, backgroundStyle]}
        />
        <GestureDetector gesture={pullDown}>
          <Pressable accessibilityLabel="Video" onPress={controls.toggle} style={StyleSheet.absoluteFill}>
            {/* Fills the window, since the video's real aspect ratio may differ from its metadata. */}
            <Animated.View style={[StyleSheet.absoluteFill, videoStyle]}>
              <VideoView
                player={player}
                nativeControls={false}
                contentFit="contain"
                surfaceType="textureView"
                style={StyleSheet.absoluteFill}
              />
            </Animated.View>
          </Pressable>
        </GestureDetector>
        <VideoControls
          playback={playback}
          areShown={controls.areShown}
          onClose={close}
          onDragChange={controls.setIsHeld}
          onChooseSpeed={() => speedSheet.current?.present()}
        />
        <BottomSheetModal name="videoPlaybackSpeed" ref={speedSheet}>
          <BottomSheetContentContainer>
            <BottomSheetHeader title="Playback speed" />
            <SelectOne
              options={speeds.map(value => ({ value, title: `${value}×` }))}
              value={playback.speed}
              onChange={chooseSpeed}
              hideDividerOnLastOption
            />
          </BottomSheetContentContainer>
        </BottomSheetModal>
      </BottomSheetHost>
    </View>
  );
};
