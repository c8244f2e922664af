import { Image, type ImageProps } from 'expo-image';
import { useState } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { SvgUri } from 'react-native-svg';
import { imageRequestHeaders } from './imageRequestHeaders';

type RemoteSvgProps = Pick<ImageProps, 'style' | 'contentFit'> & { uri: string };

const Drawing = ({ uri, style, contentFit }: RemoteSvgProps) => {
  const [isRefused, setIsRefused] = useState(false);
  if (!isRefused) {
    return (
      <Image
        source={{ uri, headers: imageRequestHeaders }}
        style={style}
        contentFit={contentFit}
        cachePolicy="memory-disk"
        accessibilityLabel=""
        onError={() => setIsRefused(true)}
      />
    );
  }
  return (
    <View style={[style as ViewStyle, styles.box]}>
      <SvgUri
        uri={uri}
        width="100%"
        height="100%"
        preserveAspectRatio={`xMidYMid ${contentFit === 'cover' ? 'slice' : 'meet'}`}
        onError={() => {}}
      />
    </View>
  );
};

/**
 * A drawing, past the image service, which doesn't take them. The phone's own decoder comes first, as it knows more of
 * the format; what it refuses is drawn element by element.
 */
export const RemoteSvg = (props: RemoteSvgProps) => <Drawing key={props.uri} {...props} />;

const styles = StyleSheet.create({ box: { overflow: 'hidden' } });
