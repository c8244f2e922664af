import type { UrlEmbed } from '@/api/records/QuibEmbeds';
import { hostOf } from '@/utilities/hostOf';

/** Parses an aspect ratio such as "3:2". */
const readAspectRatio = (text = '') => {
  const [width = 0, height = 0] = text.split(':').map(Number);
  return width > 0 && height > 0 ? width / height : undefined;
};

/** Turns a mini app or frame into a link preview with its name and image. */
export const previewOfApp = ({
  openGraph,
  token,
}: UrlEmbed): { urlEmbed: UrlEmbed; pictureAspectRatio?: number } => {
  const { frame, frameEmbedNext, url } = openGraph;
  const { imageUrl, button } = frameEmbedNext?.frameEmbed ?? {};
  return {
    pictureAspectRatio: readAspectRatio((frameEmbedNext ?? frame)?.imageAspectRatio),
    urlEmbed: {
      token,
      openGraph: {
        ...openGraph,
        domain: openGraph.domain || hostOf(url) || undefined,
        title: openGraph.title || button?.action?.name || button?.title || '',
        image: imageUrl || frame?.imageUrl || openGraph.image,
        useLargeImage: true,
      },
    },
  };
};
