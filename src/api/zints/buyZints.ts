import { recordFamily } from '@/api/cache/family';
import { defineWrite } from '@/api/cache/write';

/** @public */
export const buyZintsCoinbaseCommerceInfo = recordFamily({
  key: () => ['buyZintsCoinbaseCommerceInfo'],
  fetch: async ({ apiClient }) => (await apiClient.buyZintsCoinbaseCommerceInfo()).data.result,
});

/** Has the backend email the steps for buying zints. */
export const useSendBuyZintsInfoEmail = defineWrite({
  call: async ({ apiClient }) => void (await apiClient.sendBuyZintsInfoEmail()),
});
