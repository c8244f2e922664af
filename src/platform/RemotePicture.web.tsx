import type { ImageProps, ImageSource } from 'expo-image';
import { StyleSheet } from 'react-native';
import { unstable_createElement as createElement } from 'react-native-web';

type RemotePictureProps = Omit<ImageProps, 'source' | 'contentPosition'> & {
  source: ImageSource;
  contentPosition?: string;
};

/**
 * A single `img` element. The image library uses four elements and three renders per image, which is too slow
 * for feeds with hundreds of images.
 */
export const RemotePicture = ({
  source: { uri },
  style,
  contentFit,
  contentPosition,
  accessibilityLabel,
  onLoad,
  onError,
}: RemotePictureProps) =>
  createElement('img', {
    // Remount per URI, or the element would show the previous image until the next has loaded.
    key: uri,
    src: uri,
    alt: accessibilityLabel,
    onLoad,
    onError,
    style: [styles.picture, style, { objectFit: contentFit, objectPosition: contentPosition }],
  });

const styles = StyleSheet.create({
  picture: { boxSizing: 'border-box', borderWidth: 0, borderStyle: 'solid', minWidth: 0, flexShrink: 0 },
});
