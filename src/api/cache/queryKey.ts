type QueryKeyPart = string | number | boolean | null;

/**
 * Drops undefined parts, so that a key built from leading parameters is a prefix of all keys that share them.
 */
export const compactQueryKey = (parts: readonly (QueryKeyPart | undefined)[]): QueryKeyPart[] =>
  parts.filter(part => part !== undefined);

export const stringifyGlobalCacheUsageKey = (queryKey: readonly unknown[]) => queryKey.join('|');
