import type { QuibEmbeds, UrlEmbed } from '@/api/records/QuibEmbeds';

type QuibIdentity = { zun: number; hash: string };
type Attachments = QuibIdentity & { embeds: QuibEmbeds; quibText: string };

/** Attachments of quibs published from this device, used until the backend has resolved their links. */
const attachments = new Map<string, Attachments>();
const keyOf = ({ zun, hash }: QuibIdentity) => `${zun}|${hash}`;

/** Named as a hook, or the React Compiler would keep the result of a row's first render. */
export const useQuibAttachmentCache = (quib: QuibIdentity) => attachments.get(keyOf(quib));

export const rememberAttachments = (published: Attachments) =>
  void attachments.set(keyOf(published), published);

/** Link previews already fetched, by the URL as typed. */
const previews = new Map<string, UrlEmbed>();

export const findPreview = (url: string) => previews.get(url);

export const rememberPreviews = ({ embeds }: { embeds: QuibEmbeds }) => {
  for (const urlEmbed of embeds.urls) {
    const { url, sourceUrl } = urlEmbed.openGraph;
    previews.set(url, urlEmbed);
    if (sourceUrl) previews.set(sourceUrl, urlEmbed);
  }
};
