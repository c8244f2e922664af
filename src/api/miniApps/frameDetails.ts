import { type FamilyTools, recordFamily, useOperation } from '@/api/cache/family';
import { globalFrames } from '@/api/cache/globalCaches';
import { withLatestEdits } from '@/api/cache/latestEdits';
import type { FrameDetails } from '@/api/records/FrameDetails';

type OfDomain = { domain: string };

const entryOf = ({ queryClient }: FamilyTools, identity: OfDomain) =>
  queryClient.getQueryCache().find({ queryKey: globalFrames.buildKey(identity) });

/** Its entries are those of the global cache, so lists and writes update them too. Null means no such mini app. */
const frameDetails = recordFamily({
  key: ({ domain }: Partial<OfDomain>) =>
    globalFrames.buildKey(domain === undefined ? undefined : { domain }),
  fetch: async (tools: FamilyTools, { domain }: OfDomain): Promise<FrameDetails | null> => {
    const { frame } = (await tools.apiClient.getFrameDetails({ domain })).data.result;
    return frame ? withLatestEdits(entryOf(tools, { domain }), frame) : null;
  },
  options: { staleTime: 0, gcTime: 3_600_000 },
});

const { useNonSuspense: useNonSuspenseEntry } = frameDetails;

/** Editing a mini app that isn't cached leaves a partial entry. */
const ifWhole = (frame: FrameDetails | null | undefined) => (frame?.name ? frame : undefined);

const { use: useFrameDetailsQuery } = frameDetails;
export const useFrameDetails = (parameters: OfDomain) => {
  const { data, isFetching, error } = useFrameDetailsQuery(parameters);
  return { data: ifWhole(data), isFetching, error };
};

export const useNonSuspenseFrameDetails = (parameters: OfDomain) => {
  const { data, isPending, error } = useNonSuspenseEntry(parameters);
  return { data: ifWhole(data), isPending, error };
};

const bindGetLoaded = (tools: FamilyTools) => async (identity: OfDomain) => {
  const read = () => globalFrames.read(tools.queryClient, identity);
  if (!read()) await entryOf(tools, identity)?.promise?.catch(() => {});
  return read();
};

/** Returns the cached record; without one, it first waits for a read that is under way. */
export const useGetLoadedFrameDetails = () => useOperation(bindGetLoaded);
