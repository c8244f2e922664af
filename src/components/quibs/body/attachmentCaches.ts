import type { QuibEmbeds, UrlEmbed } from '@/api/records/QuibEmbeds';

type QuibIdentity = { zun: number; hash: string };
type Attachments = QuibIdentity & { embeds: QuibEmbeds; quibText: string };

/** Attachments of quibs published from this device, used until the backend has resolved their links. */
const attachments = new Map<string, Attachments>();
const keyOf = ({ zun, hash }: QuibIdentity) => `${zun}|${hash}`;

export const useQuibAttachmentCache = (quib: QuibIdentity) => attachments.get(keyOf(quib));

const rememberAttachments = (published: Attachments) => void attachments.set(keyOf(published), published);
export const useSetQuibAttachmentCache = () => rememberAttachments;

/** Link previews already fetched, by the URL as typed. */
const previews = new Map<string, UrlEmbed>();

const findPreview = ({ previewUrl }: { previewUrl: string }) => previews.get(previewUrl);
export const useQuibAttachmentPreviewCache = () => findPreview;

const rememberPreviews = ({ embeds }: { embeds: QuibEmbeds }) => {
  for (const urlEmbed of embeds.urls) {
    const { url, sourceUrl } = urlEmbed.openGraph;
    previews.set(url, urlEmbed);
    if (sourceUrl) previews.set(sourceUrl, urlEmbed);
  }
};
export const useSetQuibAttachmentPreviewCache = () => rememberPreviews;
