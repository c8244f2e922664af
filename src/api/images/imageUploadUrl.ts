import { type FamilyTools, useOperation } from '@/api/cache/family';

/** A one-time upload URL, and the id that the image will be served under. */
export const buildGenerateImageUploadUrlFetcher =
  ({ apiClient }: Pick<FamilyTools, 'apiClient'>) =>
  async () =>
    (await apiClient.generateImageUploadUrl()).data.result;

export const useFetchImageUploadUrl = () => useOperation(buildGenerateImageUploadUrlFetcher);
