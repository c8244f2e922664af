import { pagedFamily } from '@/api/cache/family';
import { invalidate } from '@/api/cache/invalidate';
import { defineWrite, endpoint } from '@/api/cache/write';

/** Accounts awaiting admin review. */
const pendingAdminReviews = pagedFamily({
  key: () => ['pendingAdminReviews'],
  fetch: async ({ apiClient }, _, cursor) =>
    (await apiClient.getPendingAdminReviews({ cursor, limit: 15 })).data,
  itemsOf: page => page.result.reviews,
  idOf: ({ id }) => id,
});

export const useUpdatePendingAdminReview = defineWrite({
  call: endpoint('updatePendingAdminReview'),
  onSuccess: ({ queryClient }) => invalidate(queryClient, pendingAdminReviews.buildKey()),
});
