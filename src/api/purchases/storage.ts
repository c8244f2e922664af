import { recordFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { defineWrite, endpoint } from '@/api/cache/write';
import { requireResult } from '@/api/client/requireResult';
import type { InputOf } from '@/api/operations/operations';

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

export const useRentStorage = defineWrite({
  call: async ({ apiClient }, input: InputOf<'rentStorage'>) =>
    requireResult('rentStorage', await apiClient.rentStorage(input), 'onchainAction'),
});

type RunningRental = { rental: InputOf<'rentStorage'>; onchainActionId: string; startedAt: number };

const oneHour = 60 * 60 * 1000;

/**
 * By custody address. Whoever has left a rental's progress returns to it, instead of paying for another one. An hour
 * later, another purchase is meant as one.
 */
const runningRentals = new Map<string | undefined, RunningRental>();

export const findRunningRental = (address: string | undefined) => {
  const running = runningRentals.get(address);
  return running && Date.now() - running.startedAt < oneHour ? running : undefined;
};

export const noteRunningRental = (address: string | undefined, running: Omit<RunningRental, 'startedAt'>) =>
  runningRentals.set(address, { ...running, startedAt: Date.now() });

export const forgetRunningRental = (address: string | undefined) => runningRentals.delete(address);
