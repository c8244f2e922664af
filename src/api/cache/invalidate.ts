import type { QueryClient, QueryKey } from '@tanstack/react-query';

type Step = (queryClient: QueryClient, queryKey: QueryKey) => unknown;

const stepsByFamily = new Map<unknown, Step>();

/** Adds a step to every invalidation of a family, so that callers need only its key. */
export const onInvalidate = ([familyName]: QueryKey, step: Step) => void stepsByFamily.set(familyName, step);

/** Marks the entries under a key as stale. Resolves once those on screen have been refetched. */
export const invalidate = async (queryClient: QueryClient, queryKey: QueryKey) => {
  await Promise.all([
    stepsByFamily.get(queryKey[0])?.(queryClient, queryKey),
    queryClient.invalidateQueries({ queryKey }),
  ]);
};
