import type { ImageProps, ImageSource } from 'expo-image';
import { StyleSheet } from 'react-native';
import { unstable_createElement as createElement } from 'react-native-web';

type RemotePictureProps = Omit<ImageProps, 'source' | 'contentPosition'> & {
  source: ImageSource;
  contentPosition?: string;
};

/**
 * A picture as one element of the page. The picture library makes four of them, and draws itself three times until the
 * picture has come: too much for feeds, which draw pictures by the hundred.
 */
export const RemotePicture = ({
  source: { uri },
  style,
  contentFit,
  contentPosition,
  accessibilityLabel,
  onError,
}: RemotePictureProps) =>
  createElement('img', {
    // Another picture gets an element of its own: this one would go on showing the last until the next has come.
    key: uri,
    src: uri,
    alt: accessibilityLabel,
    onError,
    style: [styles.picture, style, { objectFit: contentFit, objectPosition: contentPosition }],
  });

const styles = StyleSheet.create({
  picture: { boxSizing: 'border-box', borderWidth: 0, borderStyle: 'solid', minWidth: 0, flexShrink: 0 },
});
