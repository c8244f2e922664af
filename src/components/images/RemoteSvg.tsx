import type { ImageProps } from 'expo-image';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { SvgUri } from 'react-native-svg';

/** A drawing in the box of the picture it stands for. A broken one leaves the box empty. */
export const RemoteSvg = ({
  uri,
  style,
  contentFit,
}: Pick<ImageProps, 'style' | 'contentFit'> & { uri: string }) => (
  <View style={[style as ViewStyle, styles.box]}>
    <SvgUri
      key={uri}
      uri={uri}
      width="100%"
      height="100%"
      preserveAspectRatio={`xMidYMid ${contentFit === 'cover' ? 'slice' : 'meet'}`}
      onError={() => {}}
    />
  </View>
);

const styles = StyleSheet.create({ box: { overflow: 'hidden' } });
