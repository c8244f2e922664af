/*
 * Lays out a quib's images as a small grid and opens them in the light box. The medias become
 * pictures with addresses suited to the screen and the data saver; their aspect ratios then give
 * the row's height limit and one cell per picture. Pictures, ratios and cells are matched by
 * index, so their order must stay the same from start to end. The quote modes reuse the layout but
 * take no presses and show no frame.
 */
import { Image } from 'expo-image';
import { PixelRatio, StyleSheet, useWindowDimensions } from 'react-native';
import { useDataSaver } from '@/account/DataSaver';
import { QuibClickType, useTrackQuibClick } from '@/analytics/quibTracking';
import { Press, type PressProps } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { fullWidth } from '@/components/images/fullWidth';
import { type Media, processMediasForRendering } from '@/components/images/imageAddresses';
import { imageRequestHeaders } from '@/components/images/imageRequestHeaders';
import { SimplerRemoteImage } from '@/components/images/SimplerRemoteImage';
import { useLightBox } from '@/components/lightBox/LightBox';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { Box } from '@/platform/Box';
import { clipped } from '@/platform/clipped';
import { useComposerOptimisticImages } from '@/state/ComposerOptimisticImages';
import { useAsyncFlag } from '@/utilities/hooks';
import { runWhenIdle } from '@/utilities/scheduling';
import { type ImageMode, imageRowMaxHeight, planImageCells } from './imageRow';
import { PlaySymbol } from './PlaySymbol';

/**
 * Resolves medias to pictures in the same order, which the callers rely on for the cell and light
 * box indexes.
 */
const usePictures = (medias: readonly Media[], useLowQualityImages: boolean) => {
  const { images: uploads } = useComposerOptimisticImages();
  const pictures = processMediasForRendering({
    medias: [...medias],
    pixelDensity: PixelRatio.get(),
    blockAnimated: false,
    useLowQualityImages,
  });
  return pictures.map(({ width = 0, ...picture }) => {
    // A quib just published from this device shows the local file while the upload is in progress.
    const upload = uploads.find(({ imageUrl }) => imageUrl === picture.original);
    // Only the thumbnail and ratio come from the local upload. The original stays the remote
    // address, so prefetch still asks for that one. Width becomes 0, the value a picture without a
    // known width gets too.
    return upload
      ? { ...picture, thumbnail: upload.previewUrl, aspectRatio: upload.aspectRatio, width: 0 }
      : { ...picture, width };
  });
};

/**
 * Marks a GIF while low quality images are in use. The overlay ignores touches, so a tap still
 * reaches the cell below.
 */
const GifBadge = () => {
  const { colors } = useTheme();
  return (
    <Box style={[styles.overlay, styles.centred]}>
      <PlaySymbol diameter={44} />
      <Box style={[styles.gif, { backgroundColor: colors.bgDirectQuibsImagePreview }]}>
        <Text2 size="2xs" weight="semibold" color="light">
          GIF
        </Text2>
      </Box>
    </Box>
  );
};

const BrokenPicture = () => {
  const { colors } = useTheme();
  return (
    <Box style={[styles.overlay, styles.centred]}>
      <Octicons name="image" size={24} color={colors.textFaint} />
    </Box>
  );
};

/** Inside a quote, presses go to the quote. */
const Cell = ({ isQuoted, style, children, ...press }: PressProps & { isQuoted: boolean }) =>
  isQuoted ? (
    <Box style={style}>{children}</Box>
  ) : (
    <Press hitSlop={0} pressedStyle={null} style={style} {...press}>
      {children}
    </Press>
  );

/**
 * The flags can be set together and the first match wins: slim and quote both true give
 * 'compactQuote', and focused has no effect inside a quote.
 */
const modeOf = (
  slimQuoteQuibEmbed: boolean,
  quoteQuibEmbed: boolean,
  focusedQuibEmbed: boolean,
): ImageMode => {
  if (slimQuoteQuibEmbed) return 'compactQuote';
  if (quoteQuibEmbed) return 'quote';
  return focusedQuibEmbed ? 'focused' : 'normal';
};

/** A quib's images side by side, keeping their aspect ratios. */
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
  // The mode is passed as the value that triggers a new check, while the function gives the
  // answer.
  const { shouldLoadLowerQualityImages, mode: saverMode } = useDataSaver();
  // Reload when the user changes the setting, but not when the connection changes.
  const isLowQuality = useAsyncFlag(shouldLoadLowerQualityImages, saverMode);
  const pictures = usePictures(medias, isLowQuality);

  const mode = modeOf(slimQuoteQuibEmbed, quoteQuibEmbed, focusedQuibEmbed);
  const isCompact = mode === 'compactQuote';
  // Compact quotes count as quoted too, which turns the cells into plain boxes and drops the
  // border and the GIF badge.
  const isQuoted = isCompact || mode === 'quote';
  const ratios = pictures.map(({ aspectRatio }) => aspectRatio);
  // A single square image in a 390 wide window gets 294 in normal mode. Compact mode ignores this
  // value and fills its fixed square instead.
  const maxHeight = imageRowMaxHeight(ratios, windowWidth, mode);
  // The cells carry the ratios to draw with, which can differ from the pictures' own: 2 and 0.5
  // become two halves of ratio 0.5, so both have the same height.
  const cells = planImageCells(ratios);

  return (
    <Box
      style={[
        styles.row,
        isCompact ? styles.compact : { maxHeight },
        !isQuoted && [styles.framed, theme.atoms.border],
      ]}
    >
      {pictures.map(({ thumbnail, mimeType }, index) => {
        // A picture without a cell falls back to a full-width square.
        const { isWide = true, aspectRatio = 1 } = cells[index] ?? {};
        // Two halves of 49.5% leave 1% between them: in a row of 400 each takes 198 and the gap is
        // 4, close to the rowGap of 3. Several compact images always take halves, even if a cell
        // is wide, because that row does not wrap.
        const width = isWide && !(isCompact && pictures.length > 1) ? '100%' : '49.5%';
        return (
          <Cell
            // biome-ignore lint/suspicious/noArrayIndexKey: an image can appear twice
            key={index}
            isQuoted={isQuoted}
            accessibilityLabel={`Image ${index + 1} of ${pictures.length}`}
            style={{ width, backgroundColor: theme.colors.bgAppEnd }}
            onPressIn={() => runWhenIdle(() => prefetch(pictures))}
            onPress={() => {
              trackQuibClick({ type: QuibClickType.Image });
              // The light box gets the whole list, so the index of the pressed cell is also the
              // position to open at.
              presentLightBox({ images: pictures, initialIndex: index });
            }}
          >
            <SimplerRemoteImage
              uri={thumbnail}
              lastResort={<BrokenPicture />}
              style={[styles.picture, isCompact ? styles.square : { aspectRatio, maxHeight }]}
            />
            {!isQuoted && isLowQuality && mimeType === 'image/gif' && <GifBadge />}
          </Cell>
        );
      })}
    </Box>
  );
};

/**
 * Fetches the originals of all the pictures, not just the pressed one, so the neighbours are on
 * their way too. It starts at press-in, before the press completes, and waits for an idle moment
 * so it does not hold up the touch.
 */
const prefetch = (pictures: readonly { original: string }[]) => {
  void Image.prefetch(
    pictures.map(({ original }) => original),
    { cachePolicy: 'memory-disk', headers: imageRequestHeaders },
  );
};

/**
 * The compact size of 80 matches the square that QuoteQuib puts around it; change both together.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    rowGap: 3,
    width: '100%',
    ...clipped,
  },
  compact: { width: 80, height: 80, borderRadius: 12, flexWrap: 'nowrap', columnGap: 2 },
  framed: { marginTop: sizes.s2, borderRadius: 12 },
  picture: fullWidth,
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
