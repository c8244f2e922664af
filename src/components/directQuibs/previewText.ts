import type { DirectQuibMessageMetadata } from '@/api/records/DirectQuibMessage';
import { hasImageExtension } from '@/routing/urls';
import { BRIMLARK_CLOUDFLARE_CDN_PREFIX } from '@/settings';

/** The photo or video that a message's text begins with, and what is written below it. */
export const mediaOf = (text: string, { medias, videos }: DirectQuibMessageMetadata = {}) => {
  const [address = ''] = text.split(/\s/, 1);
  const isVideo = !!address && videos?.[0]?.sourceUrl === address;
  const isPhoto =
    (!!address && medias?.[0]?.staticRaster === address) ||
    address.startsWith(BRIMLARK_CLOUDFLARE_CDN_PREFIX) ||
    (/^https?:/.test(address) && hasImageExtension(address));
  if (!isVideo && !isPhoto) return undefined;
  return { name: isVideo ? 'Video' : 'Photo', caption: text.slice(address.length).trim() };
};

/** A message's text for a preview, where the address of a photo or video would tell nothing. */
export const previewText = (text: string, metadata?: DirectQuibMessageMetadata) => {
  const media = mediaOf(text, metadata);
  return media ? media.caption || media.name : text;
};
