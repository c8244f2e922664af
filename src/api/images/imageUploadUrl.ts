import { useQuery } from '@tanstack/react-query';
import { type FamilyTools, useFamilyTools, useOperation } from '@/api/cache/family';

export const buildGenerateImageUploadUrlKey = () => ['generateImageUploadUrl'];

/** A one-time upload URL, and the id that the image will be served under. */
export const buildGenerateImageUploadUrlFetcher =
  ({ apiClient }: Pick<FamilyTools, 'apiClient'>) =>
  async () =>
    (await apiClient.generateImageUploadUrl()).data.result;

export const useFetchImageUploadUrl = () => useOperation(buildGenerateImageUploadUrlFetcher);

export const useGenerateImageUploadUrl = () =>
  useQuery({
    queryKey: buildGenerateImageUploadUrlKey(),
    queryFn: buildGenerateImageUploadUrlFetcher(useFamilyTools()),
    refetchInterval: 900_000,
  });
