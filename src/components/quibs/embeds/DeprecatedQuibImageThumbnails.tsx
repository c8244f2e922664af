/*
 * Lays out images in a wrapping row, one at full width or several in two columns, and opens the
 * light box on a tap. Inside a quoted quib the thumbnails have their own height, no gap above and
 * only their lower corners rounded.
 */
import { StyleSheet, View } from 'react-native';
import { QuibClickType, useTrackQuibClick } from '@/analytics/quibTracking';
import { Press } from '@/components/buttons/Press';
import { quibImageThumbnailHeight } from '@/components/images/imageAddresses';
import { useLightBox } from '@/components/lightBox/LightBox';
import { sizes } from '@/components/theme/sizes';
import { AutosizedRemoteImage } from './AutosizedRemoteImage';

/**
 * Replaces the usual thumbnail height inside a quoted quib.
 */
const quoteHeight = 160;

/** Images for which only the URL is known. */
export const DeprecatedQuibImageThumbnails = ({
  imageUrls,
  shouldFadeIn = true,
  quoteQuibEmbed = false,
}: {
  imageUrls: readonly string[];
  shouldFadeIn?: boolean;
  quoteQuibEmbed?: boolean;
}) => {
  const trackQuibClick = useTrackQuibClick();
  const { presentLightBox } = useLightBox();
  // Two images of 45% fit in a row and `space-between` puts the remaining 10% between them; a
  // third would make 135% and wraps to the next row.
  const width = imageUrls.length === 1 ? '100%' : '45%';
  return (
    <View style={[styles.row, !quoteQuibEmbed && styles.belowText]}>
      {imageUrls.map((imageUrl, index) => (
        <Press
          // biome-ignore lint/suspicious/noArrayIndexKey: a URL can appear twice
          key={`${imageUrl} ${index}`}
          accessibilityLabel={`Image ${index + 1} of ${imageUrls.length}`}
          style={{ width }}
          onPress={() => {
            trackQuibClick({ type: QuibClickType.Image });
            // Hands over the whole set, starting at the tapped image, so `index` must match the
            // order of `imageUrls`. The spread makes a mutable copy of the read-only list.
            presentLightBox({ images: [...imageUrls], initialIndex: index });
          }}
        >
          <AutosizedRemoteImage
            height={quoteQuibEmbed ? quoteHeight : quibImageThumbnailHeight}
            imageUrl={imageUrl}
            shouldFadeIn={shouldFadeIn}
            style={quoteQuibEmbed ? styles.roundedBelow : styles.rounded}
          />
        </Press>
      ))}
    </View>
  );
};

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    rowGap: sizes.s2,
  },
  belowText: { marginTop: sizes.s2 },
  rounded: { borderRadius: 12 },
  roundedBelow: { borderBottomLeftRadius: 12, borderBottomRightRadius: 12 },
});
