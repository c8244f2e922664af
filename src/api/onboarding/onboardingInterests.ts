import { pagedFamily } from '@/api/cache/family';
import { defineWrite, endpoint } from '@/api/cache/write';
import { requireResult } from '@/api/client/requireResult';
import type { OnboardingInterest } from '@/api/records/OnboardingState';

const limit = 30;

export const { use: useOnboardingInterests } = pagedFamily({
  key: () => ['onboardingInterests'],
  fetch: async ({ apiClient }, { filter }: { filter?: string }, cursor) =>
    requireResult(
      'getOnboardingInterests',
      await apiClient.getOnboardingInterests({ filter, cursor, limit }),
      'interests',
    ),
  itemsOf: page => page.result.interests,
  idOf: ({ type, content }: OnboardingInterest) => `${type} ${content.group?.type ?? content.channel?.key}`,
});

export const useSubmitOnboardingSelectedInterests = defineWrite({
  call: endpoint('submitSelectedOnboardingInterests'),
});
