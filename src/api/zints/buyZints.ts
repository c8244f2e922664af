import { recordFamily } from '@/api/cache/family';
import { defineWrite } from '@/api/cache/write';
import type { InputOf } from '@/api/operations/operations';

/** Starts a checkout with the outside payment service. Resolves to the whole response. */
export const useBuyZintsCoinbaseCommerce = defineWrite({
  call: ({ apiClient }, order: InputOf<'buyZintsCoinbaseCommerce'>) =>
    apiClient.buyZintsCoinbaseCommerce(order),
});

export const buyZintsCoinbaseCommerceInfo = recordFamily({
  key: () => ['buyZintsCoinbaseCommerceInfo'],
  fetch: async ({ apiClient }) => (await apiClient.buyZintsCoinbaseCommerceInfo()).data.result,
});

/** Has the backend email the steps for buying zints. */
export const useSendBuyZintsInfoEmail = defineWrite({
  call: async ({ apiClient }) => void (await apiClient.sendBuyZintsInfoEmail()),
});
