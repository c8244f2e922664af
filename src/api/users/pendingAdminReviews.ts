/*
 * Pages through the pending reviews fifteen at a time, keeping each response whole and identifying
 * a review by its id.
 */
import { pagedFamily } from '@/api/cache/family';

/** Accounts awaiting admin review. @public */
export const pendingAdminReviews = pagedFamily({
  key: () => ['pendingAdminReviews'],
  fetch: async ({ apiClient }, _, cursor) =>
    (await apiClient.getPendingAdminReviews({ cursor, limit: 15 })).data,
  itemsOf: page => page.result.reviews,
  idOf: ({ id }) => id,
});
