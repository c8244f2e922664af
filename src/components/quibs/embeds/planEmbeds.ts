/*
 * Turns the embeds of one quib into a flat list of blocks, each tagged with a kind that decides
 * which fields it carries. Facts about the whole set come first: whether it is crowded, whether it
 * holds quotes and which addresses those quotes have. They then settle which links are dropped and
 * which cards are slim.
 */
import type {
  EmbedLists,
  GroupInviteEmbed,
  ImageEmbed,
  MiniAppEmbed,
  QuibEmbeds,
  UrlEmbed,
  VideoEmbed,
} from '@/api/records/QuibEmbeds';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { getQuibURL } from '@/routing/getQuibURL';

export type EmbedBlock =
  | { kind: 'images'; images: ImageEmbed[] }
  | { kind: 'video'; video: VideoEmbed }
  | { kind: 'miniApp'; frameEmbed: MiniAppEmbed }
  | { kind: 'frame' | 'link'; urlEmbed: UrlEmbed; slim: boolean }
  | { kind: 'unsupported'; source: string }
  | { kind: 'quote'; quib: QuibRecord; slim: boolean }
  | { kind: 'groupInvite'; groupInvite: GroupInviteEmbed };

type Options = { enforceSlimUrlEmbedRender?: boolean };

const isMissingFromText = (source: string, text: string) => {
  const [, withoutScheme] = /^https?:\/\/(.*)$/s.exec(source) ?? [];
  return withoutScheme !== undefined && !text.includes(withoutScheme);
};

/** The embeds under a quib's text, in order; cards and quotes are compact when there are other embeds. */
export const planEmbeds = (
  { images, videos = [], urls, quibs = [], unknowns, groupInvites = [] }: QuibEmbeds,
  text: string,
  { enforceSlimUrlEmbedRender = false }: Options = {},
): EmbedBlock[] => {
  // A single link doesn't crowd the list, two do. Quotes are counted apart, because one quote
  // makes links slim but not itself.
  const isCrowded = urls.length > 1 || images.length > 0 || videos.length > 0 || groupInvites.length > 0;
  const hasQuotes = quibs.length > 0;
  const quotedAddresses = quibs.map(({ author, hash }) =>
    getQuibURL({ quibUsername: author.username, quibHash: hash }),
  );

  // The first match wins: a mini app, then a legacy frame with a domain, then a plain link.
  const planLink = (urlEmbed: UrlEmbed): EmbedBlock => {
    const { domain, frame, frameEmbedNext } = urlEmbed.openGraph;
    if (frameEmbedNext?.frameEmbed) return { kind: 'miniApp', frameEmbed: frameEmbedNext };
    if (domain && frame) {
      return { kind: 'frame', urlEmbed, slim: isCrowded || hasQuotes };
    }
    return { kind: 'link', urlEmbed, slim: enforceSlimUrlEmbedRender || isCrowded || hasQuotes };
  };

  const [firstVideo] = videos;
  const blocks: Record<keyof EmbedLists, EmbedBlock[]> = {
    images: images.length ? [{ kind: 'images', images }] : [],
    videos: firstVideo ? [{ kind: 'video', video: firstVideo }] : [],
    urls: urls.filter(({ openGraph }) => !quotedAddresses.includes(openGraph.url)).map(planLink),
    unknowns: unknowns
      .filter(({ source }) => isMissingFromText(source, text))
      .map(({ source }) => ({ kind: 'unsupported', source })),
    quibs: quibs.map(quib => ({ kind: 'quote', quib, slim: isCrowded || quibs.length > 1 })),
    groupInvites: groupInvites.map(groupInvite => ({ kind: 'groupInvite', groupInvite })),
  };
  // String keys keep their insertion order, so the order of the keys above is the order on screen.
  return Object.values(blocks).flat();
};
