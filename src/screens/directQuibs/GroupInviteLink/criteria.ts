import type { DirectQuibGroupInviteCriteria } from '@/api/records/DirectQuibGroupInvite';

const collectionUrl = /https:\/\/(?:www\.)?opensea\.io\/collection\/([\w-]+)/;
const caip10 = /eip155:\d+:0x[0-9a-fA-F]+/;

/** The slug of an OpenSea collection URL, or a CAIP-10 id. */
export const collectionId = (text: string) =>
  collectionUrl.exec(text)?.[1] ?? (caip10.test(text) ? text.trim() : undefined);

/** The text that stands for saved criteria in the collection field. */
export const collectionText = ({ hasCollectionIds: [id, ...more] = [] }: DirectQuibGroupInviteCriteria) => {
  if (!id || more.length) return '';
  return caip10.test(id) ? id : `https://opensea.io/collection/${id}`;
};

export const inviteChanged = (saved: DirectQuibGroupInviteCriteria, edited: DirectQuibGroupInviteCriteria) =>
  saved.followers !== edited.followers ||
  `${saved.hasCollectionIds ?? []}` !== `${edited.hasCollectionIds ?? []}`;
