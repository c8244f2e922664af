/*
 * Sorts the URLs of a quib into quotes, videos, images, link previews and unknowns.
 * `attachmentsOf` tries the kinds in that order and the first match wins; for a page, `previewOf`
 * makes a similar ordered choice among channel, frame, token, stored embed and mini app card.
 * `isUnfinishedUpload` lets a caller refuse a picture whose bytes haven't arrived, before the URLs
 * are resolved.
 */
import { imageSize } from 'image-size';
import type { ImageEmbed, QuibEmbeds, UrlEmbed } from '@/api/records/QuibEmbeds';
import { channelRecord } from '../channels/records';
import { allChannels } from '../channels/state';
import type { State } from '../core/state';
import { miniAppEmbedOf, previewWithCard } from '../miniApps/embeds';
import { previewOfFrame } from '../miniApps/olderFrames/frames';
import { frameServerAt } from '../miniApps/olderFrames/servers';
import { pictureAt } from '../pictures/routes';
import { allUploads } from '../pictures/state';
import { allQuibs, isLive, type Quib } from '../quibs/state';
import { embedOf, videoAt } from '../videos/state';
import { tokenEmbedAt } from '../wallet/tokens';
import { webOrigin } from '../webOrigin';
import { nftAt } from '../zints/mints';

/**
 * Looks at the end of the URL alone: `soup.JPG` and a path ending in `/original` match, while
 * `soup.jpg?w=200` doesn't and can become a link preview.
 */
const isPicture = (url: string) => /\.(jpe?g|png|gif|webp|svg)$|\/original$/i.test(url);

/**
 * `new URL` throws on a malformed string, hence the `canParse` test before it.
 */
const uploadIdOf = (url: string) => {
  const picture = URL.canParse(url) ? pictureAt(new URL(url).pathname) : undefined;
  return picture?.kind === 'uploads' ? picture.name : undefined;
};

/**
 * A URL that names no upload isn't unfinished; it takes an upload id without an entry in
 * `allUploads`.
 */
export const isUnfinishedUpload = (state: State, url: string) => {
  const id = uploadIdOf(url);
  return id !== undefined && !allUploads(state).get(id);
};

/**
 * `imageSize` throws on bytes that it can't read. The image is then embedded without `media`
 * instead of failing the request.
 */
const sizeOf = (bytes: Uint8Array) => {
  try {
    const { width, height } = imageSize(bytes);
    return { width, height };
  } catch {
    return undefined;
  }
};

const imageAt = (state: State, url: string): ImageEmbed => {
  const upload = allUploads(state).get(uploadIdOf(url) ?? '');
  const size = upload && sizeOf(upload.bytes);
  return { url, sourceUrl: url, media: size && { version: '2', staticRaster: url, ...size } };
};

/** The quib that a link to the network's site names by a hash prefix. */
const linkedQuib = (state: State, url: string) => {
  // Needs at least eight lower-case hex digits at the very end: `${webOrigin}/ada/0x1234abcd`
  // gives `0x1234abcd`. Should several live quibs share a prefix, the first in the map is taken.
  const prefix = url.startsWith(`${webOrigin}/`) && /\/(0x[0-9a-f]{8,})$/.exec(url)?.[1];
  return prefix && [...allQuibs(state).values()].find(quib => isLive(quib) && quib.hash.startsWith(prefix));
};

const withoutScheme = (url: string) => url.replace(/^https?:\/\//, '').replace(/\/$/, '');

/** Pages that the seeded quibs link to have a full preview; any other shows its host. */
export const previewOf = (state: State, url: string): UrlEmbed => {
  // Throws on a string that isn't a URL, so callers must pass one that parses.
  const domain = new URL(url).host;
  const channel = [...allChannels(state).values()].find(({ key }) => url === `${webOrigin}/~/channel/${key}`);
  if (channel)
    return { openGraph: { url, domain, title: channel.name, channel: channelRecord(state, channel) } };
  const frameServer = frameServerAt(url);
  if (frameServer?.url === url) return previewOfFrame(frameServer);
  const nft = nftAt(url);
  const token = tokenEmbedAt(url);
  if (token) return { openGraph: { url, domain, title: `$${token.ticker}` }, token };
  // Reuses the embed that a stored quib already has for the same page.
  const known = [...allQuibs(state).values()]
    .flatMap(quib => quib.embeds?.urls ?? [])
    .find(link => withoutScheme(link?.openGraph?.url ?? '') === withoutScheme(url));
  const card = miniAppEmbedOf(url);
  if (card && !known) return previewWithCard(card);
  // The order of the spreads matters: the default `domain` and `title` give way to those of a
  // known embed, while `url` comes last so that the link keeps the spelling that was asked for.
  return {
    ...known,
    openGraph: { domain, title: nft?.collectionName ?? domain, nft, ...known?.openGraph, url },
  };
};

/** Resolves URLs from the backend's own state; nothing is fetched. */
export const attachmentsOf = (state: State, urls: string[] = []) => {
  const embeds = { images: [], videos: [], urls: [], unknowns: [] } as QuibEmbeds &
    Required<Pick<QuibEmbeds, 'videos'>>;
  // Keyed by URL, so that a link given twice quotes its quib once and the caller can still preview
  // the link.
  const quotes = new Map<string, Quib>();
  for (const url of urls) {
    const quoted = linkedQuib(state, url);
    const video = videoAt(state, url);
    // Quotes, videos and pictures are URLs that parse too, so the test for a plain link has to
    // come after them.
    if (quoted) quotes.set(url, quoted);
    else if (video) embeds.videos.push(embedOf(video));
    else if (isPicture(url)) embeds.images.push(imageAt(state, url));
    else if (URL.canParse(url)) embeds.urls.push(previewOf(state, url));
    else embeds.unknowns.push({ source: url });
  }
  return { embeds, quotes };
};
