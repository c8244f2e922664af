/*
 * Gathers three helpers around quibs: upload addresses for pictures, measured picture sizes and
 * poll results. Each keeps its data in the query cache under its own key, and picture sizes also
 * have a module-level map of promises beneath the cache.
 */
import { useQuery, useSuspenseQuery } from '@tanstack/react-query';
import { type FamilyTools, recordFamily, useFamilyTools, useOperation } from '@/api/cache/family';
import { registerQueryDefaults } from '@/api/cache/queryDefaults';
import { compactQueryKey } from '@/api/cache/queryKey';

export const buildGenerateImageUploadUrlKey = () => ['generateImageUploadUrl'];

/** A one-time address to send a picture to, and the id under which the picture will be served. */
export const buildGenerateImageUploadUrlFetcher =
  ({ apiClient }: Pick<FamilyTools, 'apiClient'>) =>
  async () =>
    (await apiClient.generateImageUploadUrl()).data.result;

export const useFetchImageUploadUrl = () => useOperation(buildGenerateImageUploadUrlFetcher);

/**
 * Refetches every 900,000 ms, that is 15 minutes, while the hook is mounted.
 */
export const useGenerateImageUploadUrl = () =>
  useQuery({
    queryKey: buildGenerateImageUploadUrlKey(),
    queryFn: buildGenerateImageUploadUrlFetcher(useFamilyTools()),
    refetchInterval: 900_000,
  });

type Size = { width: number; height: number };

const measurements = new Map<string, Promise<Size>>();

export const buildImageAspectRatiosCacheKey = ({ imageUrl }: { imageUrl: string }) => [
  'imageAspectRatiosCache',
  imageUrl,
];

// The prefix has to equal the first element of the key built above, or these defaults won't apply.
// An infinite staleTime treats the size of the picture at a URL as fixed.
registerQueryDefaults(['imageAspectRatiosCache'], {
  staleTime: Number.POSITIVE_INFINITY,
  gcTime: 5_184_000_000,
});

/** Measures each picture once; a measurement that failed is forgotten, so that the next reader can try again. */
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
      // Nothing is awaited between the lookup and the set, so two readers of one URL share a
      // single promise. A later run also reuses it, and then its own fetcher isn't called.
      const measurement = measurements.get(imageUrl) ?? fetcher(imageUrl);
      measurements.set(imageUrl, measurement);
      try {
        const { width, height } = await measurement;
        // For example, 1200 by 800 gives 1.5.
        return { width, height, aspectRatio: width / height };
      } catch (error) {
        measurements.delete(imageUrl);
        // Rethrown so that the query itself fails too.
        throw error;
      }
    },
  });

const {
  buildKey: buildPollResultsKey,
  buildFetcher: buildPollResultsFetcher,
  use: usePollResultsOf,
  useInvalidate: useInvalidatePollResultsOf,
} = recordFamily({
  // The pollResults family in quibs/polls.ts builds the same key, so both must store the same
  // shape.
  key: ({ url }: Partial<{ url: string }>) => compactQueryKey(['pollResults', url]),
  fetch: async ({ apiClient }, { url }: { url: string }) => (await apiClient.getPollResults({ url })).data,
});

export { buildPollResultsFetcher, buildPollResultsKey };

export const usePollResults = (url: string) => usePollResultsOf({ url });

export const useInvalidatePollResults = ({ url }: { url: string }) => {
  const invalidate = useInvalidatePollResultsOf();
  return () => invalidate({ url });
};
