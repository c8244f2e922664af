import { useEffect } from 'react';
import { logErrorInDevOnly } from '@/errors/devLog';
import { DuplicateKeyError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { runWhenIdle } from '@/utilities/scheduling';

/** Returns each repeated occurrence of a key. */
const findDuplicates = (keys: readonly string[]) => {
  const seen = new Set<string>();
  return keys.filter(key => seen.has(key) || !seen.add(key));
};

/** Duplicate keys make a list render the wrong rows without any warning. */
export const useReportErrorOnDuplicateKeys = <Item>(
  context: string,
  items: readonly Item[] | undefined,
  keyExtractor: (item: Item, index: number) => string,
) => {
  useEffect(() => {
    if (!items?.length) return;
    runWhenIdle(() => {
      const duplicates = findDuplicates(items.map(keyExtractor));
      if (!duplicates.length) return;
      trackError(new DuplicateKeyError({ context, duplicates }));
      logErrorInDevOnly(`Duplicate keys found in ${context}: ${JSON.stringify(duplicates)}`);
    });
  }, [context, items, keyExtractor]);
};
