/*
 * Draws a still of one attached video in a box of the video's shape, with its duration, upload
 * status and a remove button laid over it. The caller uses it for both stages: a pending video
 * comes with the picked file's URI and a status, a hosted one with its URL and no status.
 */
import { StyleSheet, View } from 'react-native';
import { fullWidth } from '@/components/images/fullWidth';
import { videoAspectRatio } from '@/components/quibs/embeds/videoBox';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { VideoStill } from '@/components/video/VideoStill';
import { getMinutesSecondsFromMilliseconds } from '@/utilities/numbers';
import { RemoveButton } from './RemoveButton';

/**
 * ImagePreviews uses the same limit, so images and videos are capped alike.
 */
export const maxPreviewHeight = 300;

type VideoPreviewProps = {
  uri: string;
  /**
   * The duration is in milliseconds, as its formatter expects. Without one, the label is left out.
   */
  video: { width?: number; height?: number; duration?: number; thumbnailUrl?: string };
  /** The progress of a video that is still on its way. */
  status?: string;
  /**
   * Cancels the upload of a pending video, or removes the embed of a hosted one.
   */
  onRemove: () => void;
};

/** A video that doesn't play: the picked file while it uploads, then the hosted one. */
export const VideoAttachmentQuibAttachmentPreview = ({ uri, video, status, onRemove }: VideoPreviewProps) => {
  const { colors, atoms } = useTheme();
  // The shared look of both labels. A second style places them, top right and bottom left, clear
  // of the remove button at the top left.
  const label = [styles.label, { backgroundColor: colors.bgDirectQuibsImagePreview }];
  // The double negation matters for a duration of 0: a bare 0 would be rendered as text outside a
  // Text element, which React Native doesn't allow.
  return (
    <View
      style={[
        styles.box,
        atoms.roundedLg,
        { aspectRatio: videoAspectRatio(video), backgroundColor: colors.bgMuted },
      ]}
    >
      <VideoStill uri={uri} thumbnailUrl={video.thumbnailUrl} />
      {!!video.duration && (
        <View style={[label, styles.duration]}>
          <Text2 size="xs" color="light">
            {getMinutesSecondsFromMilliseconds(video.duration)}
          </Text2>
        </View>
      )}
      {!!status && (
        <View style={[label, styles.status]}>
          <LoadingIndicator size={14} color={colors.textLight} />
          <Text2 size="xs" color="light" numberOfLines={1}>
            {status}
          </Text2>
        </View>
      )}
      <RemoveButton label="Remove video" onPress={onRemove} />
    </View>
  );
};

/**
 * The labels are absolute, so they don't affect the size of the box. The hidden overflow cuts the
 * still to the rounded corners.
 */
const styles = StyleSheet.create({
  box: {
    ...fullWidth,
    maxHeight: maxPreviewHeight,
    marginTop: sizes.s2,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
  },
  label: {
    position: 'absolute',
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s2,
    paddingHorizontal: sizes.s2,
    paddingVertical: sizes.s1,
    borderRadius: 12,
  },
  duration: { top: sizes.s2, right: sizes.s2 },
  status: { bottom: sizes.s2, left: sizes.s2, maxWidth: '85%' },
});
