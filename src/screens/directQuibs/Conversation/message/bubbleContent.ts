/*
 * Works out what a bubble shows: its text, its single embed and the names to link. Media, quibs
 * and links come from the message's metadata, except that an announcement's image comes from its
 * payload. An address that opens the text both selects the media embed and is cut from the
 * caption, so the two functions must go on using the same test.
 */
import { isOptimistic } from '@/api/directQuibs/messagePages';
import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';
import type { MediaRecord } from '@/api/records/QuibEmbeds';
import {
  channelLinkPrefix,
  linkifyWithMentionsMatch,
  userLinkPrefix,
} from '@/components/quibs/text/linkFinder';
import { getQuibURL } from '@/routing/getQuibURL';

export type EmbedKind = 'image' | 'video' | 'quib' | 'group-invite' | 'url';

/** What follows an address at the start of the text; undefined if the text doesn't start with it. */
const after = (text: string, address: string | undefined) =>
  address && text.startsWith(address) ? text.slice(address.length).trimStart() : undefined;

export const announcementOf = ({ payload }: DirectQuibMessage) =>
  payload?.type === 'rich_announcement' ? payload.payload : undefined;

/**
 * An announcement ignores the metadata's images. Its own image is recorded as a 600 by 600 square,
 * whatever its real size.
 */
const imagesOf = (message: DirectQuibMessage): MediaRecord[] => {
  const announcement = announcementOf(message);
  if (!announcement) return message.metadata?.medias ?? [];
  const { imageUrl: staticRaster } = announcement;
  return staticRaster ? [{ version: '2', width: 600, height: 600, staticRaster }] : [];
};

/** The one kind of embed that a bubble shows. */
export const determineEmbedRenders = (message: DirectQuibMessage): EmbedKind | undefined => {
  const { videos, quibs, groupInvites, urls } = message.metadata ?? {};
  const images = imagesOf(message);
  // The order is the priority. Media whose address opens the text beats a quib, an invite and a
  // link, and media that is merely attached comes last. The tests compare with undefined because
  // an empty string is a match too: the text was the address and nothing else.
  if (message.isDeleted) return undefined;
  if (announcementOf(message) && images.length) return 'image';
  if (after(message.message, images[0]?.staticRaster) !== undefined) return 'image';
  if (after(message.message, videos?.[0]?.sourceUrl) !== undefined) return 'video';
  if (quibs?.length) return 'quib';
  if (groupInvites?.length) return 'group-invite';
  if (urls?.length) return 'url';
  if (images.length) return 'image';
  return videos?.length ? 'video' : undefined;
};

/** A bubble's text, without the address of the embed that stands for it. */
export const bubbleContent = (message: DirectQuibMessage) => {
  const { message: written, metadata, isDeleted } = message;
  const images = imagesOf(message);
  const videos = metadata?.videos ?? [];
  const quib = metadata?.quibs?.[0];
  const quibUrl = quib?.hash && getQuibURL({ quibUsername: quib.author?.username, quibHash: quib.hash });
  const caption = after(written, images[0]?.staticRaster) ?? after(written, videos[0]?.sourceUrl);
  // An empty caption is kept, which is what isMediaOnly looks for. An empty rest after a quib's
  // address is not: it falls through to the announcement's body or the full text.
  const text = caption ?? (after(written, quibUrl) || announcementOf(message)?.body || written);
  return {
    text: isDeleted ? written : text,
    image: images[0],
    isMediaOnly: !isDeleted && caption === '' && (images.length === 1 || videos.length === 1),
    embed: determineEmbedRenders(message),
  };
};

/**
 * Looks for the sign first, to spare most texts the link search. A found address of the prefix
 * plus "ABC" gives "abc", and other links are dropped.
 */
const namesIn = (text: string, sign: string, prefix: string) =>
  ((text.includes(sign) && linkifyWithMentionsMatch(text)) || []).flatMap(({ url }) =>
    url.startsWith(prefix) ? url.slice(prefix.length).toLowerCase() : [],
  );

/** The names to link. Until the backend has confirmed a message, every mention counts. */
export const mentionsOf = (message: DirectQuibMessage) => ({
  mentions: isOptimistic(message)
    ? namesIn(message.message, '@', userLinkPrefix)
    : (message.mentions ?? []).flatMap(({ user }) => user?.username ?? []),
  channelMentions: namesIn(message.message, '/', channelLinkPrefix),
});
