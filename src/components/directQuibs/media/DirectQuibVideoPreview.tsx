/*
 * Shows a still of a video in a rounded box that keeps the video's proportions.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { videoAspectRatio } from '@/components/quibs/embeds/videoBox';
import { VideoStill } from '@/components/video/VideoStill';

type DirectQuibVideoPreviewProps = {
  url: string;
  thumbnailUrl?: string;
  /**
   * Width and height only feed the aspect ratio. The box itself fills the width of its parent.
   */
  width: number;
  height: number;
  /**
   * Applied last, so it can override the box's own styles.
   */
  videoStyle?: StyleProp<ViewStyle>;
};

export const DirectQuibVideoPreview = ({
  url,
  thumbnailUrl,
  width,
  height,
  videoStyle,
}: DirectQuibVideoPreviewProps) => (
  <View style={[styles.box, { aspectRatio: videoAspectRatio({ width, height }) }, videoStyle]}>
    <VideoStill uri={url} thumbnailUrl={thumbnailUrl} />
  </View>
);

const styles = StyleSheet.create({
  box: {
    width: '100%',
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderRadius: 12,
  },
});
