import type { QuibEmbeds } from '@/api/records/QuibEmbeds';

/** Don't truncate a text that exceeds the limit by this much or less. */
const tolerance = 10;

const withoutEnding = (text: string, ending: string | undefined) =>
  ending && text.endsWith(ending) ? text.slice(0, -ending.length).trimEnd() : undefined;

/** Strips a trailing URL that is rendered below as an image or card. */
const textWithoutTrailingEmbed = (text: string, embeds: QuibEmbeds | undefined) => {
  const withoutImage = withoutEnding(text, embeds?.images[0]?.sourceUrl) ?? text.trimEnd();
  if (!embeds?.urls.length) return withoutImage;
  if (embeds.processedQuibText !== undefined) return embeds.processedQuibText.trimEnd();
  return withoutEnding(text, embeds.urls.at(-1)?.openGraph.url) ?? withoutImage;
};

type BodyInput = {
  text: string;
  embeds: QuibEmbeds | undefined;
  limit: number;
  /** The text can be truncated and hasn't been expanded. */
  mayCut: boolean;
};

export const planBody = ({ text, embeds, limit, mayCut }: BodyInput) => {
  const quibText = textWithoutTrailingEmbed(text, embeds);
  const isCut = mayCut && quibText.length > limit + tolerance;
  return { quibText, cutAt: isCut ? limit : undefined };
};
