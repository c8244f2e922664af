import { recordFamily, useFamilyTools } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';

const pollResults = recordFamily({
  key: ({ url }: Partial<{ url: string }>) => compactQueryKey(['pollResults', url]),
  fetch: async ({ apiClient }, { url }: { url: string }) => (await apiClient.getPollResults({ url })).data,
});

export const { buildKey: buildPollResultsKey, buildFetcher: buildPollResultsFetcher } = pollResults;

export const usePollResults = (url: string) => pollResults.use({ url });

export const useInvalidatePollResults = ({ url }: { url: string }) => {
  const invalidate = pollResults.useInvalidate();
  return () => invalidate({ url });
};

export const useCreatePoll = () => {
  const { apiClient } = useFamilyTools();
  return async (body: Record<string, unknown>) => (await apiClient.createPoll(body)).data.result;
};

export const useRecordPollVote = () => {
  const { apiClient } = useFamilyTools();
  return async (body: Record<string, unknown>) => (await apiClient.recordPollVote(body)).data.result;
};
