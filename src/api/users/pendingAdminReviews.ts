import { type FamilyTools, pagedFamily, useOperation } from '@/api/cache/family';
import type { InputOf } from '@/api/operations/operations';

/** Accounts that wait for somebody's decision. */
export const {
  buildKey: buildPendingAdminReviewsKey,
  buildFetcher: buildPendingAdminReviewsFetcher,
  use: usePendingAdminReviews,
  useInvalidate: useInvalidatePendingAdminReviews,
} = pagedFamily({
  key: () => ['pendingAdminReviews'],
  fetch: async ({ apiClient }, _, cursor) =>
    (await apiClient.getPendingAdminReviews({ cursor, limit: 15 })).data,
  itemsOf: page => page.result.reviews,
  idOf: ({ id }) => id,
});

const bindUpdatePendingAdminReview =
  ({ apiClient, queryClient }: FamilyTools) =>
  async ({ reviewId, approve }: InputOf<'updatePendingAdminReview'>) => {
    await apiClient.updatePendingAdminReview({ reviewId, approve });
    await queryClient.invalidateQueries({ queryKey: buildPendingAdminReviewsKey() });
  };

export const useUpdatePendingAdminReview = () => useOperation(bindUpdatePendingAdminReview);
