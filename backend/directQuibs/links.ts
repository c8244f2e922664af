import type { DirectQuibMessageMetadata } from '@/api/records/DirectQuibMessage';
import { attachmentsOf } from '../composer/attachments';
import type { State } from '../core/state';
import { webOrigin } from '../webOrigin';
import { groupWithCode, type Message, membersOf } from './state';

export const invitePrefix = `${webOrigin}/~/group/`;

const inviteAt = (state: State, address: string) => {
  const inviteCode = address.slice(invitePrefix.length);
  const conversation = address.startsWith(invitePrefix) ? groupWithCode(state, inviteCode) : undefined;
  if (conversation?.group?.invite?.code !== inviteCode) return undefined;
  const { name, description, photoUrl: imageUrl } = conversation.group;
  const numParticipants = membersOf(conversation, 'active').length;
  return { inviteCode, name, description, imageUrl, numParticipants };
};

/**
 * Resolves the links of a text. From the sender's metadata it takes only the pictures and videos that the text
 * links to, for their sizes: anything else could be a forged quote or preview.
 */
export const linksIn = (
  state: State,
  text: string,
  claimed?: DirectQuibMessageMetadata,
): Message['links'] => {
  const addresses = [...new Set(text.match(/https?:\/\/\S*[^\s.,;:!?)]/g))];
  const medias = claimed?.medias?.filter(({ staticRaster = '' }) => addresses.includes(staticRaster)) ?? [];
  const videos = claimed?.videos?.filter(({ sourceUrl }) => addresses.includes(sourceUrl)) ?? [];
  const uploads = [...medias.map(media => media.staticRaster), ...videos.map(video => video.sourceUrl)];
  const others = addresses.filter(address => !uploads.includes(address) && !inviteAt(state, address));
  const { embeds, quotes } = attachmentsOf(state, others);
  return {
    quibs: [...quotes.values()],
    groupInvites: addresses.flatMap(address => inviteAt(state, address) ?? []),
    urls: embeds.urls,
    medias: [
      ...medias,
      ...embeds.images.map(({ url, media }) => media ?? { version: '3', staticRaster: url }),
    ],
    videos: [...videos, ...(embeds.videos ?? [])],
  };
};
