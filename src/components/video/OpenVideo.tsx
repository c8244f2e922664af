import { useEvent } from 'expo';
import type { VideoPlayer } from 'expo-video';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { type SharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import type { OverlaidVideo } from '@/app/contexts/VideoOverlay';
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
import { motion, useExpansion } from './useExpansion';
import { VideoControls } from './VideoControls';

const controlsDuration = 3000;
const closingDistance = 90;
const speeds = [0.5, 1, 1.25, 1.5, 2];

type Adjustments = Partial<
  Pick<VideoPlayer, 'currentTime' | 'muted' | 'playbackRate' | 'timeUpdateEventInterval'>
>;

const adjust = (player: VideoPlayer, adjustments: Adjustments) => {
  Object.assign(player, adjustments);
};

export type Opened = {
  video: OverlaidVideo;
  onClose: (closed: { playing: boolean; positionMillis: number }) => void;
};

const usePullDown = (pulled: SharedValue<number>, onEnd: () => void) =>
  Gesture.Pan()
    .activeOffsetY(12)
    .failOffsetX([-20, 20])
    .onUpdate(({ translationY }) => pulled.set(Math.max(0, translationY)))
    .onEnd(({ translationY }, isDone) => {
      if (isDone && translationY > closingDistance) scheduleOnRN(onEnd);
      else pulled.set(withTiming(0, motion));
    });

/** The controls hide by themselves while the video plays and nobody touches them. */
const useControls = (isPlaying: boolean) => {
  const [areShown, setAreShown] = useState(true);
  const [isHeld, setIsHeld] = useState(false);
  useEffect(() => {
    if (!areShown || !isPlaying || isHeld) return;
    const timer = setTimeout(() => setAreShown(false), controlsDuration);
    return () => clearTimeout(timer);
  }, [areShown, isPlaying, isHeld]);
  return {
    areShown,
    toggle: () => setAreShown(shown => !shown),
    hide: () => setAreShown(false),
    setIsHeld,
  };
};

/** The video over the whole app, with its controls. */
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
  const isClosing = useRef(false);
  const [speed, setSpeed] = useState(1);
  const { isPlaying } = useEvent(player, 'playingChange', { isPlaying: player.playing });
  const { currentTime } = useEvent(player, 'timeUpdate', {
    currentTime: player.currentTime,
    currentLiveTimestamp: null,
    currentOffsetFromLive: null,
    bufferedPosition: 0,
  });
  const { layer, open, shrink, pulled, videoStyle, backgroundStyle } = useExpansion(video);
  const controls = useControls(isPlaying);

  const rise = useEffectEvent(open);
  useEffect(() => {
    void rise();
  }, []);

  const { status } = useEvent(player, 'statusChange', { status: player.status });
  const isLoaded = status === 'readyToPlay';
  const hasFailed = status === 'error';
  const start = useEffectEvent(() => {
    adjust(player, { currentTime: video.position / 1000, muted: false, timeUpdateEventInterval: 0.25 });
    if (video.state === 'playing') player.play();
  });
  const hasStarted = useRef(false);
  useEffect(() => {
    if (!isLoaded || hasStarted.current) return;
    hasStarted.current = true;
    start();
  }, [isLoaded]);

  const close = () => {
    if (isClosing.current) return;
    isClosing.current = true;
    const closed = hasStarted.current
      ? { playing: player.playing, positionMillis: player.currentTime * 1000 }
      : { playing: video.state === 'playing', positionMillis: video.position };
    player.pause();
    controls.hide();
    onClose({ ...closed, playing: closed.playing && !hasFailed });
    void shrink(onClosed);
  };

  useBackPress(close);
  useModalFocus(layer, true);

  const giveUp = useEffectEvent(() => {
    toast.show('Unable to play video', { type: 'danger' });
    close();
  });
  useEffect(() => {
    if (hasFailed) giveUp();
  }, [hasFailed]);

  const chooseSpeed = (chosen: number) => {
    adjust(player, { playbackRate: chosen });
    setSpeed(chosen);
    speedSheet.current?.dismiss();
  };

  const playOrPause = () => {
    if (player.playing) player.pause();
    // At its end a video has nothing left to play.
    else if (player.duration > 0 && player.duration - player.currentTime < 0.1) player.replay();
    else player.play();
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
            {/* All of the window, since a video may be of another shape than was said of it. */}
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
          areShown={controls.areShown}
          isPlaying={isPlaying}
          isLoading={status === 'loading'}
          position={currentTime * 1000}
          duration={player.duration * 1000 || video.duration}
          speed={speed}
          onClose={close}
          onPlayOrPause={playOrPause}
          onSeek={position => adjust(player, { currentTime: position / 1000 })}
          onDragChange={controls.setIsHeld}
          onChooseSpeed={() => speedSheet.current?.present()}
        />
        <BottomSheetModal name="videoPlaybackSpeed" ref={speedSheet}>
          <BottomSheetContentContainer>
            <BottomSheetHeader title="Playback speed" />
            <SelectOne
              options={speeds.map(value => ({ value, title: `${value}×` }))}
              value={speed}
              onChange={chooseSpeed}
              hideDividerOnLastOption
            />
          </BottomSheetContentContainer>
        </BottomSheetModal>
      </BottomSheetHost>
    </View>
  );
};
