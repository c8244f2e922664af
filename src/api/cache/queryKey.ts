type QueryKeyPart = string | number | boolean | null;

/**
 * Keys without their absent parts: a key built from leading parameters alone then begins every key that
 * shares them, and one call addresses them all.
 */
export const compactQueryKey = (parts: readonly (QueryKeyPart | undefined)[]): QueryKeyPart[] =>
  parts.filter(part => part !== undefined);

export const stringifyGlobalCacheUsageKey = (queryKey: readonly unknown[]) => queryKey.join('|');
