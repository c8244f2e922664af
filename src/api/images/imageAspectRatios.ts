import { registerQueryDefaults } from '@/api/cache/queryDefaults';
import { useSuspenseQuery } from '@/api/cache/suspenseQueries';

type Size = { width: number; height: number };

const measurements = new Map<string, Promise<Size>>();

export const buildImageAspectRatiosCacheKey = ({ imageUrl }: { imageUrl: string }) => [
  'imageAspectRatiosCache',
  imageUrl,
];

registerQueryDefaults(['imageAspectRatiosCache'], {
  staleTime: Number.POSITIVE_INFINITY,
  gcTime: 5_184_000_000,
});

/** Measures each image once; failures aren't cached, so the next caller retries. */
export const useImageAspectRatiosCache = ({
  imageUrl,
  fetcher,
}: {
  imageUrl: string;
  fetcher: (imageUrl: string) => Promise<Size>;
}) =>
  useSuspenseQuery({
    queryKey: buildImageAspectRatiosCacheKey({ imageUrl }),
    queryFn: async () => {
      const measurement = measurements.get(imageUrl) ?? fetcher(imageUrl);
      measurements.set(imageUrl, measurement);
      try {
        const { width, height } = await measurement;
        return { width, height, aspectRatio: width / height };
      } catch (error) {
        measurements.delete(imageUrl);
        throw error;
      }
    },
  });
