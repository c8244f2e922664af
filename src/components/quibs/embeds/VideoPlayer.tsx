/*
 * Shows a poster that turns into an inline video, and moves playback to the full-screen overlay
 * and back. One state value, the start position, says whether the video plays: setting it mounts
 * InlineVideo, clearing it unmounts the player. Taps and the surrounding list both go through the
 * same start and stop. When the overlay opens, the position is read from the inline player through
 * a ref, and when it closes, the position comes back as the new start.
 */
import { useRef, useState } from 'react';
import { type HostInstance, StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { QuibClickType, useTrackQuibClick } from '@/analytics/quibTracking';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { fullWidth } from '@/components/images/fullWidth';
import { SimplerRemoteImage } from '@/components/images/SimplerRemoteImage';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { hitSlop } from '@/components/theme/hitSlop';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { clipped } from '@/platform/clipped';
import { useVideoFeedSound } from '@/state/VideoFeedSound';
import { type Frame, useVideoOverlay } from '@/state/VideoOverlay';
import { getMinutesSecondsFromMilliseconds } from '@/utilities/numbers';
import { type InlinePlayback, InlineVideo } from './InlineVideo';
import { PlaySymbol } from './PlaySymbol';
import { useWrappedVideoFeedViewablility } from './useWrappedVideoFeedViewablility';
import { videoMaxHeight } from './videoBox';

type VideoPlayerProps = {
  /** The key that lists use to start and stop the video. */
  quibHash: string;
  source: { uri: string };
  aspectRatio: number;
  poster?: string;
  /** In milliseconds. */
  duration?: number;
  quoteQuibMode?: boolean;
  isLooping?: boolean;
  /**
   * When true, closing the overlay leaves the video stopped even if it was playing there.
   */
  pauseOnOverlayClose?: boolean;
  /**
   * Also stops the time updates, since nothing would display them.
   */
  hideMetadata?: boolean;
};

const useMeasuredBox = () => {
  // The view that holds this ref sets collapsable to false, because Android may otherwise drop the
  // native view and leave nothing to measure.
  const box = useRef<HostInstance>(null);
  const measureAsync = () =>
    new Promise<Frame>((resolve, reject) => {
      // The overlay can ask for the frame after this row has unmounted. The promise then rejects
      // instead of staying pending for good.
      if (!box.current) return reject(new Error('The video is no longer on the screen'));
      box.current.measure((x, y, width, height, pageX, pageY) =>
        resolve({ x, y, width, height, pageX, pageY }),
      );
    });
  return { box, measureAsync };
};

/** Plays a video inline; tapping it while it plays opens it full screen. */
const usePlayback = ({
  quibHash,
  source,
  aspectRatio,
  duration = 0,
  pauseOnOverlayClose = false,
}: VideoPlayerProps) => {
  // The start position in seconds; set only while playing.
  const [playingFrom, setPlayingFrom] = useState<number>();
  const [hasFailed, setHasFailed] = useState(false);
  const inline = useRef<InlinePlayback>(null);
  const { box, measureAsync } = useMeasuredBox();
  const { expand } = useVideoOverlay();
  const trackQuibClick = useTrackQuibClick();

  const isPlaying = playingFrom !== undefined;
  const stop = () => setPlayingFrom(undefined);
  // Stopping unmounts the broken player and brings back the play symbol. A tap then calls start,
  // which clears the failure and tries again.
  const fail = () => {
    stop();
    setHasFailed(true);
  };

  // A snapshot for the overlay, in milliseconds, while the player counts in seconds: 12.5 of 60
  // seconds gives position 12500 and duration 60000. With no player mounted, or none loaded yet,
  // the duration comes from the props. measureAsync is passed as a function so the frame is
  // measured when needed, not now.
  const describe = () => ({
    source: source.uri,
    aspectRatio,
    duration: (inline.current?.duration ?? 0) * 1000 || duration,
    position: (inline.current?.currentTime ?? 0) * 1000,
    state: inline.current?.playing ? ('playing' as const) : ('paused' as const),
    measureAsync,
  });

  const start = () => {
    setHasFailed(false);
    setPlayingFrom(0);
    // Position and state are overridden because a player that is still mounted would report its
    // old ones, while this start begins at 0.
    const video = { ...describe(), position: 0, state: 'paused' as const };
    expand({ hash: quibHash, video, onClose: () => {}, preload: true });
  };

  const openFullScreen = () => {
    trackQuibClick({ type: QuibClickType.VideoFullscreen });
    // Read the player before it goes away: once stop takes effect the ref is null and the position
    // would be 0.
    const video = describe();
    stop();
    expand({
      hash: quibHash,
      video,
      onClose: ({ positionMillis, playing }) => {
        // A video closed at 12500 ms while playing resumes inline at 12.5. One paused in the
        // overlay stays stopped, and its next tap starts from 0.
        if (playing) setPlayingFrom(positionMillis / 1000);
        // Comes after the resume on purpose: React batches both updates and the last one wins.
        if (pauseOnOverlayClose) stop();
      },
    });
  };

  // Lets the list start and stop this video by its hash, through the same functions a tap uses.
  useWrappedVideoFeedViewablility({ quibHash, start, stop });

  return { box, inline, playingFrom, hasFailed, start, fail, press: isPlaying ? openFullScreen : start };
};

export const VideoPlayer = (props: VideoPlayerProps) => {
  const {
    source,
    aspectRatio,
    poster,
    duration = 0,
    quoteQuibMode = false,
    isLooping = false,
    hideMetadata = false,
  } = props;
  const { colors } = useTheme();
  const { width: windowWidth } = useWindowDimensions();
  const { videoFeedIsMuted, videoFeedToggleSound } = useVideoFeedSound();
  const trackQuibClick = useTrackQuibClick();
  const { box, inline, playingFrom, hasFailed, start, fail, press } = usePlayback(props);
  // Kept when the video stops, so the loading indicator appears only before the first load.
  const [loadedSeconds, setLoadedSeconds] = useState<number>();
  const [position, setPosition] = useState(0);

  const isPlaying = playingFrom !== undefined;
  // In milliseconds. A duration of 60000 at position 12500 leaves 47500. Without a duration prop
  // the loaded one is used, and before that is known the result is 0.
  const remaining = (duration || (loadedSeconds ?? 0) * 1000) - position;
  const maxHeight = videoMaxHeight(aspectRatio, windowWidth, quoteQuibMode);
  const corners = quoteQuibMode ? styles.roundedBelow : styles.rounded;
  const pill = [styles.pill, { backgroundColor: colors.bgDirectQuibsImagePreview }];

  const toggleSound = () => {
    // A truthy result ends here. Otherwise the press counts as an unmute, and a stopped video
    // starts so that there is something to hear.
    if (videoFeedToggleSound()) return;
    trackQuibClick({ type: QuibClickType.VideoUnmute });
    if (!isPlaying) start();
  };

  // The poster stays mounted during playback because it alone gives the box its height; the video,
  // symbol and indicator are laid over it. The video's key is its start position, so a new
  // position mounts a new player.
  return (
    <View ref={box} collapsable={false} style={[styles.box, corners, { backgroundColor: colors.bgAppEnd }]}>
      <Press
        accessibilityLabel={isPlaying ? 'Open the video' : 'Play the video'}
        hitSlop={0}
        pressedStyle={null}
        onPress={press}
      >
        <SimplerRemoteImage
          uri={poster}
          recyclingKey={source.uri}
          style={[styles.picture, { aspectRatio, maxHeight }]}
        />
        {isPlaying && (
          <InlineVideo
            key={playingFrom}
            ref={inline}
            uri={source.uri}
            startAt={playingFrom}
            isLooping={isLooping}
            isMuted={videoFeedIsMuted}
            onLoaded={setLoadedSeconds}
            onFailed={fail}
            onProgress={hideMetadata ? undefined : seconds => setPosition(seconds * 1000)}
          />
        )}
        <View style={styles.centred}>
          <Animated.View style={[fade, { opacity: isPlaying ? 0 : 1 }]}>
            <PlaySymbol diameter={52} />
          </Animated.View>
        </View>
        {isPlaying && loadedSeconds === undefined && (
          <LoadingIndicator color={colors.textLight} style={styles.centred} />
        )}
      </Press>
      {hasFailed && (
        <Text2 size="xs" weight="semibold" color="light" style={[pill, styles.failure]}>
          Unable to play video
        </Text2>
      )}
      {!hideMetadata && (
        <View style={styles.metadata}>
          <Text2 size="xs" weight="semibold" color="light" style={pill}>
            {getMinutesSecondsFromMilliseconds(remaining)}
          </Text2>
          <Press
            accessibilityLabel={videoFeedIsMuted ? 'Unmute videos' : 'Mute videos'}
            hitSlop={hitSlop}
            onPress={toggleSound}
            style={pill}
          >
            <Octicons name={videoFeedIsMuted ? 'mute' : 'unmute'} size={14} color={colors.textLight} />
          </Press>
        </View>
      )}
    </View>
  );
};

/**
 * The symbol stays mounted and only changes opacity, which is what lets it fade both ways.
 */
const fade = { transitionProperty: 'opacity', transitionDuration: 200 } as const;

/**
 * The centred layer ignores touches so that taps reach the video. The metadata row uses box-none:
 * the gap between its pills lets taps through, while the sound button still receives its own.
 */
const styles = StyleSheet.create({
  box: { ...clipped },
  rounded: { borderRadius: 12 },
  roundedBelow: { borderBottomLeftRadius: 12, borderBottomRightRadius: 12 },
  picture: fullWidth,
  centred: {
    position: 'absolute',
    inset: 0,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  failure: { position: 'absolute', top: sizes.s2, left: sizes.s2, pointerEvents: 'none' },
  metadata: {
    position: 'absolute',
    left: 8,
    right: 8,
    bottom: 8,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    pointerEvents: 'box-none',
  },
  pill: {
    minWidth: 24,
    minHeight: 20,
    paddingHorizontal: 6,
    paddingVertical: 2,
    borderRadius: 6,
    ...clipped,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
