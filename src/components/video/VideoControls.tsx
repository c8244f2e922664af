/*
 * Draws the controls over the video in three groups: close and speed at the top, play or pause in
 * the middle, the seek bar at the bottom. It keeps no state of its own, since playback values and
 * actions come from `usePlayback` and visibility from the parent. Hidden groups are unmounted, not
 * just transparent, so they can't catch touches meant for the video. The outer layer stays mounted
 * and gives them a place to fade out in.
 */
import { StyleSheet, View } from 'react-native';
import Animated, { FadeIn, FadeOut } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Press } from '@/components/buttons/Press';
import { Ionicons } from '@/components/glyphs/glyphSets';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { SeekBar } from './SeekBar';
import type { usePlayback } from './usePlayback';

type VideoControlsProps = {
  /**
   * Derived from the hook, so a renamed or removed value there becomes a type error here.
   */
  playback: ReturnType<typeof usePlayback>;
  areShown: boolean;
  onClose: () => void;
  /**
   * Passed on to the seek bar, so that the parent can keep the controls from hiding under a
   * dragging finger.
   */
  onDragChange: (isDragging: boolean) => void;
  /**
   * Only asks for the choice. The parent owns the speed sheet and applies the result.
   */
  onChooseSpeed: () => void;
};

/**
 * In milliseconds. Sharing one object makes the three groups appear and disappear together.
 */
const fade = { entering: FadeIn.duration(150), exiting: FadeOut.duration(150) };

export const VideoControls = ({
  playback: { isPlaying, isLoading, position, duration, speed, seek, playOrPause },
  areShown,
  onClose,
  onDragChange,
  onChooseSpeed,
}: VideoControlsProps) => {
  const { colors } = useTheme();
  // The insets go into the padding of the two bars rather than the layer, so the shade reaches the
  // screen's edges while the buttons stay clear of the notch and home indicator.
  const { top, bottom } = useSafeAreaInsets();
  const shade = { backgroundColor: colors.bgDirectQuibsImagePreview };
  return (
    // Touches between the controls pass through to the video.
    <View style={[StyleSheet.absoluteFill, styles.layer]}>
      {areShown && (
        <>
          <Animated.View
            {...fade}
            style={[styles.row, styles.bar, shade, { paddingTop: top + sizes.s2, paddingBottom: sizes.s2 }]}
          >
            <Press accessibilityLabel="Close" onPress={onClose} style={styles.button}>
              <Ionicons name="close" size={28} color={colors.textLight} />
            </Press>
            <Press accessibilityLabel="Playback speed" onPress={onChooseSpeed} style={styles.button}>
              <Text2 weight="semibold" color="light">{`${speed}×`}</Text2>
            </Press>
          </Animated.View>
          <Animated.View {...fade} style={styles.middle}>
            <Press
              accessibilityLabel={isPlaying ? 'Pause' : 'Play'}
              onPress={playOrPause}
              style={[styles.play, shade]}
            >
              {isLoading ? (
                <LoadingIndicator size="large" color={colors.textLight} />
              ) : (
                <Ionicons
                  name={isPlaying ? 'pause' : 'play'}
                  size={36}
                  color={colors.textLight}
                  style={!isPlaying && styles.centredTriangle}
                />
              )}
            </Press>
          </Animated.View>
          <Animated.View
            {...fade}
            style={[styles.bar, shade, { paddingBottom: bottom + sizes.s2, paddingTop: sizes.s2 }]}
          >
            <SeekBar position={position} duration={duration} onSeek={seek} onDragChange={onDragChange} />
          </Animated.View>
        </>
      )}
    </View>
  );
};

/**
 * In `layer`, `space-between` puts the groups at the top, middle and bottom, and `box-none` makes
 * the layer ignore touches while its children still get them. `centredTriangle` shifts the play
 * symbol right, since a triangle centred by its box looks too far left.
 */
const styles = StyleSheet.create({
  layer: { justifyContent: 'space-between', alignItems: 'stretch', pointerEvents: 'box-none' },
  row: { flexDirection: 'row', justifyContent: 'space-between' },
  bar: { paddingHorizontal: sizes.s3 },
  button: { minWidth: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  middle: { alignSelf: 'center' },
  play: {
    width: 72,
    height: 72,
    borderRadius: 36,
    alignItems: 'center',
    justifyContent: 'center',
  },
  centredTriangle: { marginLeft: sizes.s1 },
});
