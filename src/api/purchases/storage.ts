/*
 * Reads the account's storage use and the rent offerings, and defines the writes that simulate and
 * make a rental. The two reads take no input, so each has one cache entry.
 */
import { recordFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { defineWrite, endpoint } from '@/api/cache/write';
import { requireResult } from '@/api/client/requireResult';
import type { InputOf } from '@/api/operations/operations';
import { runningPurchase } from '@/api/zints/withIdempotencyKey';

const storageUtilization = recordFamily({
  key: () => compactQueryKey(['storageUtilization']),
  fetch: async ({ apiClient }) =>
    requireResult('getStorageUtilization', await apiClient.getStorageUtilization(), 'storageUtilization')
      .result,
});

export const { use: useStorageUtilization, useWithRefreshOnMount: useStorageUtilizationWithRefreshOnMount } =
  storageUtilization;

export const { use: useRentStorageOfferings } = recordFamily({
  key: () => ['rentStorageOfferings'],
  fetch: async ({ apiClient }) =>
    requireResult(
      'getRentStorageOfferings',
      await apiClient.getRentStorageOfferings(),
      'rentStorageOfferings',
    ).result,
});

export const useSimulateRentStorage = defineWrite({ call: endpoint('simulateRentStorage') });

/**
 * Returns the whole response, unlike the reads above, so callers find the action under
 * result.onchainAction. That action can still be pending, and this definition names no key to
 * invalidate.
 */
export const useRentStorage = defineWrite({
  call: async ({ apiClient }, input: InputOf<'rentStorage'>) =>
    requireResult('rentStorage', await apiClient.rentStorage(input), 'onchainAction'),
});

const oneHour = 60 * 60 * 1000;

/** The rental that the account's last payment for storage has started. */
export const runningRental = () =>
  runningPurchase<{ rental: InputOf<'rentStorage'>; onchainActionId: string }>('storage', oneHour);
