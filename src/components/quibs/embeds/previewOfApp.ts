import type { UrlEmbed } from '@/api/records/QuibEmbeds';

const hostOf = (url: string) => (URL.canParse(url) ? new URL(url).host : undefined);

/** An app or frame as a link, with the name and the picture that it offers itself with. */
export const previewOfApp = ({ openGraph, token }: UrlEmbed): UrlEmbed => {
  const { frame, frameEmbedNext, url } = openGraph;
  const { imageUrl, button } = frameEmbedNext?.frameEmbed ?? {};
  return {
    token,
    openGraph: {
      ...openGraph,
      domain: openGraph.domain || hostOf(url),
      title: openGraph.title || button?.action?.name || button?.title || '',
      image: openGraph.image || imageUrl || frame?.imageUrl,
      useLargeImage: true,
    },
  };
};
