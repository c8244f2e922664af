import { recordFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { defineWrite } from '@/api/cache/write';

const pollResults = recordFamily({
  key: ({ url }: Partial<{ url: string }>) => compactQueryKey(['pollResults', url]),
  fetch: async ({ apiClient }, { url }: { url: string }) => (await apiClient.getPollResults({ url })).data,
});

const { use: usePollResultsQuery } = pollResults;
export const usePollResults = (url: string) => usePollResultsQuery({ url });

export const useInvalidatePollResults = ({ url }: { url: string }) => {
  const invalidate = pollResults.useInvalidate();
  return () => invalidate({ url });
};

export const useCreatePoll = defineWrite({
  call: async ({ apiClient }, body: Record<string, unknown>) =>
    (await apiClient.createPoll(body)).data.result,
});

export const useRecordPollVote = defineWrite({
  call: async ({ apiClient }, body: Record<string, unknown>) =>
    (await apiClient.recordPollVote(body)).data.result,
});
