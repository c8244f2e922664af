import type {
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
  const isCrowded = urls.length > 1 || images.length > 0 || videos.length > 0 || groupInvites.length > 0;
  const hasQuotes = quibs.length > 0;
  const quotedAddresses = quibs.map(({ author, hash }) =>
    getQuibURL({ quibUsername: author.username, quibHash: hash }),
  );

  const planLink = (urlEmbed: UrlEmbed): EmbedBlock => {
    const { domain, frame, frameEmbedNext } = urlEmbed.openGraph;
    if (frameEmbedNext?.frameEmbed) return { kind: 'miniApp', frameEmbed: frameEmbedNext };
    if (domain && frame) {
      return { kind: 'frame', urlEmbed, slim: isCrowded || hasQuotes };
    }
    return { kind: 'link', urlEmbed, slim: enforceSlimUrlEmbedRender || isCrowded || hasQuotes };
  };

  const [firstVideo] = videos;
  return [
    ...(images.length ? [{ kind: 'images' as const, images }] : []),
    ...(firstVideo ? [{ kind: 'video' as const, video: firstVideo }] : []),
    ...urls.filter(({ openGraph }) => !quotedAddresses.includes(openGraph.url)).map(planLink),
    ...unknowns
      .filter(({ source }) => isMissingFromText(source, text))
      .map(({ source }) => ({ kind: 'unsupported' as const, source })),
    ...quibs.map(quib => ({ kind: 'quote' as const, quib, slim: isCrowded || quibs.length > 1 })),
    ...groupInvites.map(groupInvite => ({ kind: 'groupInvite' as const, groupInvite })),
  ];
};
