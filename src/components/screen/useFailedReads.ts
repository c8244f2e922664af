import { type Query, type QueryClient, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { isVellomireApiError } from '@/api/client/apiErrors';
import { buildOnboardingStateKey } from '@/api/onboarding/onboardingState';

const hasFailed = ({ state: { status, data } }: Query) => status === 'error' && data === undefined;

/** All but who is signed in. */
const isReadable = ({ queryKey }: Query) => queryKey[0] !== buildOnboardingStateKey()[0];

/** Keeps the onboarding state: without it an offline start would look signed out. */
export const dropCachedReads = (queryClient: QueryClient) =>
  queryClient.removeQueries({ predicate: isReadable });

/** Entries that another view still reads are left to that view. */
const resetUnread = (queryClient: QueryClient, isConcerned: (query: Query) => boolean) => {
  for (const query of queryClient.getQueryCache().getAll()) {
    if (!query.getObserversCount() && isConcerned(query)) query.reset();
  }
};

/**
 * For a view that shows a failure: what failed is read anew when asked, and when the view is left and opened again.
 * A read that failed before it had data keeps its failure, and the next drawing would throw it again without asking
 * the server. When the drawing itself broke, it may be for what was read, which would break the next one as well.
 */
export const useFailedReads = (error: unknown) => {
  const queryClient = useQueryClient();
  useEffect(() => () => resetUnread(queryClient, hasFailed), [queryClient]);
  return { reset: () => resetUnread(queryClient, isVellomireApiError(error) ? hasFailed : isReadable) };
};
