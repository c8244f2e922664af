import { useEffect, useRef } from 'react';
import { type FamilyTools, pagedFamily, recordFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { listOfUsers } from '@/api/cache/recordLists';
import { requireResult } from '@/api/client/requireResult';
import { logErrorInDevOnly } from '@/errors/devLog';
import { searchOptions } from './searchOptions';

type PlaceSearch = { q: string };

const { useNonSuspense: useNonSuspensePredictions, useFetch: useFetchPredictions } = recordFamily({
  key: ({ q }: Partial<PlaceSearch>) => compactQueryKey(['findLocation', q]),
  fetch: async ({ apiClient }: FamilyTools, { q }: PlaceSearch) =>
    requireResult('findLocation', await apiClient.findLocation({ q }), 'predictions'),
  options: searchOptions,
});

const typingPause = 500;

/** Refreshes the predictions for the last text once typing has stopped, even if the caller has unmounted by then. */
const useRefetchAfterTyping = (q: string) => {
  const fetchPredictions = useFetchPredictions();
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => {
    if (!q) return;
    clearTimeout(timer.current);
    timer.current = setTimeout(() => fetchPredictions({ q }).catch(logErrorInDevOnly), typingPause);
  }, [q, fetchPredictions]);
};

export const useNonSuspenseFindLocation = ({ q }: PlaceSearch) => {
  useRefetchAfterTyping(q);
  return useNonSuspensePredictions({ q });
};

type OfPlace = { placeId: string };

export const { useWithRefreshOnMount: useLocationUsersWithRefreshOnMount } = pagedFamily({
  key: ({ placeId }: Partial<OfPlace>) => compactQueryKey(['locationUsers', placeId]),
  ...listOfUsers(({ apiClient }, { placeId }: OfPlace, cursor) =>
    apiClient.getUsersByLocation({ placeId, cursor, limit: 15 }),
  ),
});
