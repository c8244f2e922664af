/*
 * Chooses between two layouts for a quib's images. Images with usable media records go to the
 * current thumbnails; if even one lacks them, the whole set goes to the legacy layout by URL, so a
 * quib never mixes the two.
 */
import type { ImageEmbed, MediaRecord } from '@/api/records/QuibEmbeds';
import type { Media } from '@/components/images/imageAddresses';
import { DeprecatedQuibImageThumbnails } from './DeprecatedQuibImageThumbnails';
import { QuibImageThumbnails } from './QuibImageThumbnails';

const currentVersions = ['2', '3'];

/**
 * Needs both a `staticRaster` and a listed version; a missing version becomes '' and fails.
 */
const isCurrent = (media: MediaRecord | undefined): media is MediaRecord & Media =>
  !!media?.staticRaster && currentVersions.includes(media.version ?? '');

/** A quib's images; if any of them has only a URL, all use the legacy layout. */
export const ImageAttachments = ({
  images,
  shouldFadeIn,
  quoteQuibMode,
  focusedQuibMode,
  compactQuoteQuibMode,
}: {
  images: readonly ImageEmbed[];
  shouldFadeIn: boolean;
  quoteQuibMode: boolean;
  focusedQuibMode: boolean;
  compactQuoteQuibMode: boolean;
}) => {
  if (!images.length) return null;
  // Unusable images are dropped, so a shorter list is the sign to fall back: 3 images with 1
  // unusable give 2 medias, and all 3 use the legacy layout. In compact mode nothing is dropped,
  // so that never happens.
  const medias = images.flatMap(({ url, media }): Media | [] => {
    if (isCurrent(media)) return media;
    // Compact thumbnails are square, so aspect ratios aren't needed.
    return compactQuoteQuibMode ? { staticRaster: url } : [];
  });
  return medias.length === images.length ? (
    <QuibImageThumbnails
      medias={medias}
      slimQuoteQuibEmbed={compactQuoteQuibMode}
      quoteQuibEmbed={quoteQuibMode}
      focusedQuibEmbed={focusedQuibMode}
    />
  ) : (
    <DeprecatedQuibImageThumbnails
      imageUrls={images.map(({ url }) => url)}
      quoteQuibEmbed={quoteQuibMode}
      shouldFadeIn={shouldFadeIn}
    />
  );
};
