/*
 * Lays a quib's attached images out in one row, each with its own remove button. The row measures
 * itself, and that width, shared out evenly, sizes the images. An image with a local copy, its own
 * or one found by URL among the optimistic uploads, is drawn from that copy; the others load from
 * their URL. Removal only reports the URL, and the parent changes the embeds.
 */
import { Image } from 'expo-image';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { AutosizedRemoteImageWithAspectRatios } from '@/components/images/AutosizedRemoteImageWithAspectRatios';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useComposerOptimisticImages } from '@/state/ComposerOptimisticImages';
import type { ComposerImageEmbed } from '../embeds';
import { RemoveButton } from './RemoveButton';
import { maxPreviewHeight } from './VideoAttachmentQuibAttachmentPreview';

const gap = sizes.s1;

type ImagePreviewsProps = { images: ComposerImageEmbed[]; onRemove: (url: string) => void };

export const ImagePreviews = ({ images, onRemove }: ImagePreviewsProps) => {
  const { atoms } = useTheme();
  const { images: uploads } = useComposerOptimisticImages();
  const [rowWidth, setRowWidth] = useState(300);
  // One gap fewer than there are images, rounded down so that images and gaps never add up to more
  // than the row. The caller renders this only with at least one image, so the divisor isn't 0.
  const width = Math.floor((rowWidth - gap * (images.length - 1)) / images.length);
  return (
    // A covered screen is measured as 0 wide in a browser.
    <View
      style={styles.row}
      onLayout={({ nativeEvent }) => setRowWidth(nativeEvent.layout.width || rowWidth)}
    >
      {images.map(image => {
        // An image of a restored thread may still be on its way.
        const local = image.version === 'v2' ? image : uploads.find(({ imageUrl }) => imageUrl === image.url);
        // A local copy knows its aspect ratio, so at 300 wide a ratio of 1.5 makes it 200 high,
        // while 0.5 would make 600 and is cut to 300.
        return (
          <View key={image.url}>
            {local ? (
              <Image
                source={{ uri: local.previewUrl }}
                accessibilityLabel="Image"
                cachePolicy="memory-disk"
                style={[
                  atoms.roundedLg,
                  { width, height: Math.min(maxPreviewHeight, width / local.aspectRatio) },
                ]}
              />
            ) : (
              <AutosizedRemoteImageWithAspectRatios
                uri={image.url}
                height={maxPreviewHeight}
                maxWidth={width}
              />
            )}
            <RemoveButton label="Remove image" onPress={() => onRemove(image.url)} />
          </View>
        );
      })}
    </View>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-start', gap, marginTop: sizes.s2 },
});
