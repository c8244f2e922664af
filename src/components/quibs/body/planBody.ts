import type { QuibEmbeds } from '@/api/records/QuibEmbeds';

/** Longer than the limit by no more than this, a text is not worth cutting. */
const tolerance = 10;

const withoutEnding = (text: string, ending: string | undefined) =>
  ending && text.endsWith(ending) ? text.slice(0, -ending.length).trimEnd() : undefined;

/** The text without the address of an embed that ends it, which is drawn below as a picture or a card. */
export const textWithoutTrailingEmbed = (text: string, embeds: QuibEmbeds | undefined) => {
  const withoutImage = withoutEnding(text, embeds?.images[0]?.sourceUrl) ?? text.trimEnd();
  if (!embeds?.urls.length) return withoutImage;
  if (embeds.processedQuibText !== undefined) return embeds.processedQuibText.trimEnd();
  return withoutEnding(text, embeds.urls.at(-1)?.openGraph.url) ?? withoutImage;
};

type BodyInput = {
  text: string;
  embeds: QuibEmbeds | undefined;
  limit: number;
  /** The text may be cut at all, and nobody has asked for the rest yet. */
  mayCut: boolean;
};

export const planBody = ({ text, embeds, limit, mayCut }: BodyInput) => {
  const quibText = textWithoutTrailingEmbed(text, embeds);
  const isCut = mayCut && quibText.length > limit + tolerance;
  return { quibText, cutAt: isCut ? limit : undefined };
};
