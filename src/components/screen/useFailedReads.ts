import { type Query, type QueryClient, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { isVellomireApiError } from '@/api/client/apiErrors';
import { buildOnboardingStateKey } from '@/api/onboarding/onboardingState';

const hasFailed = ({ state: { status, data } }: Query) => status === 'error' && data === undefined;

/** Everything but the onboarding state, which determines who is signed in. */
const isReadable = ({ queryKey }: Query) => queryKey[0] !== buildOnboardingStateKey()[0];

/** Keeps the onboarding state: without it an offline start would look signed out. */
export const dropCachedReads = (queryClient: QueryClient) =>
  queryClient.removeQueries({ predicate: isReadable });

/** Skips entries that other components still observe. */
const resetUnobserved = (queryClient: QueryClient, isConcerned: (query: Query) => boolean) => {
  for (const query of queryClient.getQueryCache().getAll()) {
    if (!query.getObserversCount() && isConcerned(query)) query.reset();
  }
};

/**
 * For error views: resets failed queries on retry and on unmount. A query that failed without data keeps its
 * error, and would rethrow it on the next render without refetching. A render error may be caused by cached
 * data, so that is reset too.
 */
export const useFailedReads = (error: unknown) => {
  const queryClient = useQueryClient();
  useEffect(() => () => resetUnobserved(queryClient, hasFailed), [queryClient]);
  return { reset: () => resetUnobserved(queryClient, isVellomireApiError(error) ? hasFailed : isReadable) };
};
