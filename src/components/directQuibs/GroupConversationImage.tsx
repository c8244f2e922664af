import { StyleSheet, View } from 'react-native';
import { Ionicons } from '@/components/glyphs/glyphSets';
import { getSpecificallySizedImageUrl } from '@/components/images/imageAddresses';
import { SimplerRemoteImage } from '@/components/images/SimplerRemoteImage';
import { useTheme } from '@/components/theme/ThemeProvider';

type GroupConversationImageProps = {
  imageURL?: string;
  diameter: number;
  roundedSize?: 'full' | 'lg';
  /** The rendered size, where it differs from the diameter that the photo is requested for. */
  width?: number;
  height?: number;
};

/** A group's photo, or a two-person glyph when it has none or it fails to load. */
export const GroupConversationImage = ({
  imageURL,
  diameter,
  roundedSize = 'full',
  width,
  height,
}: GroupConversationImageProps) => {
  const { colors, atoms } = useTheme();
  const corners = { full: styles.round, lg: atoms.roundedLg };
  const box = { width: width || diameter, height: height || diameter };
  const glyphSize = box.height === 56 ? 28 : box.height / 1.75;
  return (
    <SimplerRemoteImage
      {...box}
      uri={
        imageURL && getSpecificallySizedImageUrl({ staticRaster: imageURL, w: diameter * 2, h: diameter * 2 })
      }
      style={[atoms.border, corners[roundedSize], { backgroundColor: colors.bgGroupImage }]}
      lastResort={
        <View style={styles.fallback}>
          <Ionicons name="people" size={glyphSize} color={colors.textFaint} />
        </View>
      }
    />
  );
};

const styles = StyleSheet.create({
  round: { borderRadius: 9999 },
  fallback: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
