import { Image } from 'expo-image';
import { useEffect, useState } from 'react';
import { PixelRatio, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useDataSaver } from '@/account/DataSaver';
import { QuibClickType, useTrackQuibClick } from '@/app/analytics/quibTracking';
import { useComposerOptimisticImages } from '@/app/contexts/ComposerOptimisticImages';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { type Media, processMediasForRendering } from '@/components/images/imageAddresses';
import { imageRequestHeaders } from '@/components/images/imageRequestHeaders';
import { SimplerRemoteImage } from '@/components/images/SimplerRemoteImage';
import { useLightBox } from '@/components/lightBox/LightBox';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';
import { runWhenIdle } from '@/utilities/scheduling';
import { type ImageMode, imageRowMaxHeight, planImageCells } from './imageRow';
import { PlaySymbol } from './PlaySymbol';

/** Asked once for each row of pictures: a change of connection must not reload what is shown already. */
const useLowQualityMode = () => {
  const { shouldLoadLowerQualityImages, mode } = useDataSaver();
  const [isLowQuality, setIsLowQuality] = useState(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the person's choice counts, not the connection
  useEffect(() => {
    let isCurrent = true;
    void shouldLoadLowerQualityImages().then(answer => {
      if (isCurrent) setIsLowQuality(answer);
    });
    return () => {
      isCurrent = false;
    };
  }, [mode]);
  return isLowQuality;
};

const usePictures = (medias: readonly Media[], isLowQuality: boolean) => {
  const { images: uploads } = useComposerOptimisticImages();
  return medias.map(media => {
    // A quib just published from this device shows what was picked, while the upload is still under way.
    const upload = uploads.find(({ imageUrl }) => imageUrl === media.staticRaster);
    const [rendered] = processMediasForRendering({
      medias: [media],
      pixelDensity: PixelRatio.get(),
      blockAnimated: false,
      useLowQualityImages: isLowQuality,
    });
    return upload
      ? {
          original: upload.imageUrl,
          thumbnail: upload.previewUrl,
          aspectRatio: upload.aspectRatio,
          width: 0,
          mimeType: media.mimeType,
        }
      : {
          original: media.staticRaster,
          thumbnail: media.staticRaster,
          aspectRatio: 1,
          ...rendered,
          width: rendered?.width ?? 0,
        };
  });
};

const GifBadge = () => {
  const { colors } = useTheme();
  return (
    <View style={[styles.overlay, styles.centred]}>
      <PlaySymbol diameter={44} />
      <View style={[styles.gif, { backgroundColor: colors.bgDirectQuibsImagePreview }]}>
        <Text2 size="2xs" weight="semibold" color="light">
          GIF
        </Text2>
      </View>
    </View>
  );
};

const BrokenPicture = () => {
  const { colors } = useTheme();
  return (
    <View style={[styles.overlay, styles.centred]}>
      <Octicons name="image" size={24} color={colors.textFaint} />
    </View>
  );
};

const modeOf = (
  slimQuoteQuibEmbed: boolean,
  quoteQuibEmbed: boolean,
  focusedQuibEmbed: boolean,
): ImageMode => {
  if (slimQuoteQuibEmbed) return 'compactQuote';
  if (quoteQuibEmbed) return 'quote';
  return focusedQuibEmbed ? 'focused' : 'normal';
};

/** The pictures of a quib side by side, each in the shape it has. */
export const QuibImageThumbnails = ({
  medias,
  focusedQuibEmbed = false,
  quoteQuibEmbed = false,
  slimQuoteQuibEmbed = false,
}: {
  medias: readonly Media[];
  focusedQuibEmbed?: boolean;
  quoteQuibEmbed?: boolean;
  slimQuoteQuibEmbed?: boolean;
}) => {
  const theme = useTheme();
  const { width: windowWidth } = useWindowDimensions();
  const trackQuibClick = useTrackQuibClick();
  const { presentLightBox } = useLightBox();
  const isLowQuality = useLowQualityMode();
  const pictures = usePictures(medias, isLowQuality);

  const mode = modeOf(slimQuoteQuibEmbed, quoteQuibEmbed, focusedQuibEmbed);
  const ownRatios = pictures.map(({ aspectRatio }) => aspectRatio);
  const cellPlans = planImageCells(ownRatios);

  const maxHeight = imageRowMaxHeight(ownRatios, windowWidth, mode);

  const cells = pictures.map(({ thumbnail, mimeType }, index) => {
    const isCompact = mode === 'compactQuote';
    const { isWide = true, aspectRatio = 1 } = cellPlans[index] ?? {};
    const width = isWide && !(isCompact && pictures.length > 1) ? '100%' : '49.5%';
    const picture = (
      <SimplerRemoteImage
        uri={thumbnail}
        recyclingKey={thumbnail}
        lastResort={<BrokenPicture />}
        style={[styles.picture, isCompact ? styles.square : { aspectRatio, maxHeight }]}
      />
    );
    const key = `${thumbnail} ${index}`;
    if (quoteQuibEmbed || slimQuoteQuibEmbed) {
      return (
        <View key={key} style={{ width }}>
          {picture}
        </View>
      );
    }
    return (
      <Press
        key={key}
        accessibilityLabel={`Image ${index + 1} of ${pictures.length}`}
        hitSlop={0}
        pressedStyle={null}
        style={{ width, backgroundColor: theme.colors.bgAppEnd }}
        onPressIn={() => runWhenIdle(() => prefetch(pictures))}
        onPress={() => {
          trackQuibClick({ type: QuibClickType.Image });
          presentLightBox({ images: pictures, initialIndex: index });
        }}
      >
        {picture}
        {isLowQuality && mimeType === 'image/gif' && <GifBadge />}
      </Press>
    );
  });

  return (
    <View
      style={[
        styles.row,
        mode === 'compactQuote' ? styles.compact : { maxHeight },
        !quoteQuibEmbed && !slimQuoteQuibEmbed && [styles.framed, theme.styles.border],
      ]}
    >
      {cells}
    </View>
  );
};

const prefetch = (pictures: readonly { original: string }[]) => {
  void Image.prefetch(
    pictures.map(({ original }) => original),
    { cachePolicy: 'memory-disk', headers: imageRequestHeaders },
  );
};

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    rowGap: 3,
    width: '100%',
    overflow: 'hidden',
  },
  compact: { width: 80, height: 80, borderRadius: 12, flexWrap: 'nowrap', columnGap: 2 },
  framed: { marginTop: 8, borderRadius: 12 },
  picture: { width: '100%' },
  square: { height: '100%' },
  overlay: { position: 'absolute', inset: 0, pointerEvents: 'none' },
  centred: { alignItems: 'center', justifyContent: 'center' },
  gif: {
    position: 'absolute',
    right: 8,
    bottom: 8,
    paddingHorizontal: 5,
    paddingVertical: 1,
    borderRadius: 4,
  },
});
