import type { UrlEmbed } from '@/api/records/QuibEmbeds';
import { hostOf } from '@/utilities/hostOf';

/** Turns a legacy frame into a link preview with its image. */
export const previewOfApp = ({
  openGraph,
  token,
}: UrlEmbed): { urlEmbed: UrlEmbed; pictureAspectRatio?: number } => ({
  pictureAspectRatio: openGraph.frame?.imageAspectRatio === '1:1' ? 1 : 1.91,
  urlEmbed: {
    token,
    openGraph: {
      ...openGraph,
      domain: openGraph.domain || hostOf(openGraph.url) || undefined,
      title: openGraph.title || '',
      image: openGraph.frame?.imageUrl || openGraph.image,
      useLargeImage: true,
    },
  },
});
