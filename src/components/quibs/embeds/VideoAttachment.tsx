/*
 * Frames a video embed and plays it on a loop, without the time and sound controls.
 */
import { StyleSheet, View } from 'react-native';
import type { VideoEmbed } from '@/api/records/QuibEmbeds';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { clipped } from '@/platform/clipped';
import { VideoPlayer } from './VideoPlayer';
import { videoAspectRatio } from './videoBox';

export const VideoAttachment = ({
  quibHash,
  video,
  quoteQuibMode,
}: {
  quibHash: string;
  /**
   * Its width and height give the aspect ratio: 4 by 2 makes 2, and a missing height falls back to
   * 16 / 9.
   */
  video: VideoEmbed;
  quoteQuibMode: boolean;
}) => {
  const { atoms } = useTheme();
  // Inside a quote the surrounding box already draws the line above the video, so only the lower
  // corners are rounded and there is no margin or border.
  return (
    <View style={quoteQuibMode ? styles.inQuote : [styles.framed, atoms.border]}>
      <VideoPlayer
        // The key resets playback and loading state when the row is recycled.
        key={quibHash}
        quibHash={quibHash}
        source={{ uri: video.sourceUrl }}
        aspectRatio={videoAspectRatio(video)}
        poster={video.thumbnailUrl}
        duration={video.duration}
        quoteQuibMode={quoteQuibMode}
        isLooping
        hideMetadata
      />
    </View>
  );
};

const styles = StyleSheet.create({
  framed: { marginTop: sizes.s2, borderRadius: 12, ...clipped },
  inQuote: { ...clipped, borderBottomLeftRadius: 12, borderBottomRightRadius: 12 },
});
