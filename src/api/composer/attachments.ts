import { useQuery } from '@tanstack/react-query';
import { type FamilyTools, useFamilyTools } from '@/api/cache/family';
import { defineWrite, endpoint } from '@/api/cache/write';

type Urls = { embeds: string[] };

/** Asks the backend what some URLs are: images, videos, quibs, invites or pages. */
export const useProcessQuibAttachments = defineWrite({ call: endpoint('processQuibAttachments') });

const attachmentsQuery = ({ apiClient }: FamilyTools, { embeds }: Urls) => ({
  queryKey: ['fetch-quib-attachments', ...embeds],
  queryFn: async () => ({
    responseData: (await apiClient.processQuibAttachments({ text: '', embeds })).data,
    embeds,
  }),
  staleTime: 3_600_000,
});

/** Undefined until the response has arrived, and for an empty list. */
export const useQuibAttachments = (urls: Urls) =>
  useQuery({ ...attachmentsQuery(useFamilyTools(), urls), enabled: urls.embeds.length > 0 }).data
    ?.responseData?.result?.embeds;
