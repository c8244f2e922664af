import type { ImageServiceResponse } from '@/api/images/uploadCloudflareImage';
import type { ImageEmbed, QuibEmbeds, VideoEmbed } from '@/api/records/QuibEmbeds';
import { mailPrefix } from '@/components/quibs/text/linkFinder';
import { noResolvedEmbeds, pickEmbeds } from '../resolvedEmbeds';

const maxEmbeds = 2;

export const lostImage = 'An image didn’t finish uploading. Please add it again.';
const lostVideo = 'A video isn’t kept with its draft. Please add it again.';

/** "v1" is already hosted. "v2" was picked in this composer, and may still be uploading. */
export type ComposerImageEmbed =
  | { version: 'v1'; url: string }
  | {
      version: 'v2';
      url: string;
      previewUrl: string;
      aspectRatio: number;
      finishUpload: () => Promise<ImageServiceResponse>;
    };

export type ComposerVideoEmbed = VideoEmbed & { url: string; videoId: string };

/** `duration` is in milliseconds. */
export type PickedVideo = { uri: string; width: number; height: number; duration?: number };

/** What is attached to one quib. What gets sent and shown is derived from it. */
export type QuibComposerEmbeds = {
  images: ComposerImageEmbed[];
  videos: ComposerVideoEmbed[];
  /** Links from an intent or a draft that aren't in the text, such as a quote. */
  keptLinks: string[];
  textLinks: string[];
  dismissedLinks: string[];
  /** Every record learned so far, newest first; some are for URLs that have since been removed. */
  resolved: QuibEmbeds[];
  /** Images that are being compressed; each holds a place. */
  pendingImages: number;
  pendingVideo?: { video: PickedVideo; status: string };
  error?: string;
};

export const noEmbeds: QuibComposerEmbeds = {
  images: [],
  videos: [],
  keptLinks: [],
  textLinks: [],
  dismissedLinks: [],
  resolved: [],
  pendingImages: 0,
};

const mediaUrls = ({ images, videos }: QuibComposerEmbeds) => [...images, ...videos].map(({ url }) => url);

/** Images and videos come first, and links fill the room that is left. */
export const embedUrls = (embeds: QuibComposerEmbeds) => {
  const links = [...embeds.keptLinks, ...embeds.textLinks].filter(
    url => !embeds.dismissedLinks.includes(url),
  );
  return [...new Set([...mediaUrls(embeds), ...links])].slice(0, maxEmbeds);
};

export const linkUrls = (embeds: QuibComposerEmbeds) => embedUrls(embeds).slice(mediaUrls(embeds).length);

export const getRemainingEmbedsCount = (embeds: QuibComposerEmbeds) =>
  Math.max(0, maxEmbeds - embedUrls(embeds).length - embeds.pendingImages - (embeds.pendingVideo ? 1 : 0));

export const uploadingStatus = ({ pendingVideo, pendingImages }: QuibComposerEmbeds) =>
  pendingVideo?.status ?? (pendingImages > 0 ? 'Uploading...' : undefined);

/** What an autosave keeps: also the local file of a video that is still uploading. */
export const storedUrls = (embeds: QuibComposerEmbeds) => [
  ...embedUrls(embeds),
  ...(embeds.pendingVideo ? [embeds.pendingVideo.video.uri] : []),
];

/** The records of exactly the embeds that would be sent. */
export const processedEmbeds = (embeds: QuibComposerEmbeds) =>
  pickEmbeds(embedUrls(embeds), [{ ...noResolvedEmbeds, videos: embeds.videos }, ...embeds.resolved]);

const withResolved = (embeds: QuibComposerEmbeds, records: Partial<QuibEmbeds>) => ({
  ...embeds,
  resolved: [{ ...noResolvedEmbeds, ...records }, ...embeds.resolved],
});

export const withImage = (
  embeds: QuibComposerEmbeds,
  image: ComposerImageEmbed,
  { width, height }: { width: number; height: number },
): QuibComposerEmbeds => {
  const { url } = image;
  const media = { version: '2', staticRaster: url, width, height };
  const record: ImageEmbed = { url, sourceUrl: url, alt: 'Image', media };
  return { ...withResolved(embeds, { images: [record] }), images: [...embeds.images, image] };
};

export const withoutUrl = (embeds: QuibComposerEmbeds, url: string): QuibComposerEmbeds => ({
  ...embeds,
  images: embeds.images.filter(image => image.url !== url),
  videos: embeds.videos.filter(video => video.url !== url),
  dismissedLinks: [...embeds.dismissedLinks, url],
});

/** Where phones and browsers keep a picked file. */
const isLocalFile = (url: string) => /^(file|content|ph|blob|data):/i.test(url);

/** Earlier versions attached the e-mail addresses of a text. */
const isKept = (url: string) => !isLocalFile(url) && !url.startsWith(mailPrefix);

/**
 * Stored URLs count as links until the backend says what they are, so that they survive being offline. The local file
 * of a video stands for an upload that ended with its composer.
 */
export const fromStoredUrls = (urls: readonly string[], textLinks: string[]): QuibComposerEmbeds => ({
  ...noEmbeds,
  keptLinks: urls.filter(url => isKept(url) && !textLinks.includes(url)),
  textLinks,
  error: urls.some(isLocalFile) ? lostVideo : undefined,
});

/** Takes in the backend's records. Stored URLs that are images become images; videos aren't restored. */
export const withResponse = (embeds: QuibComposerEmbeds, response: QuibEmbeds): QuibComposerEmbeds => {
  const kept = linkUrls(embeds).filter(url => embeds.keptLinks.includes(url));
  const images = kept.filter(url => pickEmbeds([url], [response]).images.length);
  const videos = kept.filter(url => pickEmbeds([url], [response]).videos?.length);
  if (!images.length && !videos.length) return withResolved(embeds, response);
  return {
    ...withResolved(embeds, response),
    images: [...images.map(url => ({ version: 'v1' as const, url })), ...embeds.images],
    keptLinks: embeds.keptLinks.filter(url => !images.includes(url) && !videos.includes(url)),
    error: videos.length ? lostVideo : embeds.error,
  };
};
