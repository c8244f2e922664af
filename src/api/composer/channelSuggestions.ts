import { type FamilyTools, recordFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';

type Draft = { quibText: string };

const composerChannelSuggestions = recordFamily({
  key: ({ quibText }: Partial<Draft>) => compactQueryKey(['composerChannelSuggestions', quibText]),
  fetch: async ({ apiClient }: FamilyTools, { quibText }: Draft) =>
    (await apiClient.getComposerChannelSuggestions({ quibText })).data,
});

export const {
  useNonSuspense: useComposerChannelSuggestions,
  usePrefetch: usePrefetchComposerChannelSuggestions,
} = composerChannelSuggestions;
