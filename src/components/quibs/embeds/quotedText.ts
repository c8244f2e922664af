/*
 * Flattens a quoted quib into a single string: links that end the text are cut off, and those
 * without a frame are appended in shortened form.
 */
import type { QuibRecord } from '@/api/records/QuibRecord';
import { cutText } from '@/utilities/text';

const maxUrlLength = 30;

/**
 * The three dots count towards the 30, which leaves 27 for the address.
 */
const shorten = (url: string) => (url.length > maxUrlLength ? `${cutText(url, maxUrlLength - 3)}...` : url);

/** A quoted quib as plain text, followed by its shortened links. */
export const quotedText = ({ text, embeds }: QuibRecord, limit: number) => {
  const openGraphs = (embeds?.urls ?? []).map(({ openGraph }) => openGraph);
  const words = openGraphs.reduce(
    (rest, { url }) => (url && rest.endsWith(url) ? rest.slice(0, -url.length).trimEnd() : rest),
    text,
  );
  const links = openGraphs.filter(({ frame }) => !frame).map(({ url }) => shorten(url));
  return cutText([words, ...links].filter(Boolean).join(' '), limit);
};
