import {
  hashKey,
  notifyManager,
  type QueryClient,
  type QueryKey,
  replaceEqualDeep,
} from '@tanstack/react-query';
import { useEffect } from 'react';
import { mergeRecords } from '@/utilities/records';
import { editQueryData } from './editQueryData';
import { type GlobalCacheUsage, useGlobalCacheUsage } from './globalCacheUsage';
import { forgetEdits, rememberEdit, withLatestEdits } from './latestEdits';
import { registerQueryDefaults } from './queryDefaults';
import { stringifyGlobalCacheUsageKey } from './queryKey';
import { restoreFields } from './restoreFields';
import { type CacheTools, useBound } from './useBound';
import { useRetainedData } from './useCachedData';

type GlobalCacheOptions<RecordType extends object, Identity> = {
  /** The key of a record's entry; without an argument, the prefix of all entries. */
  buildKey: (identity?: Identity) => QueryKey;
  identify: (record: Partial<RecordType>) => Identity;
  /** A second entry for the same record that edits must also update, and the updates it gets. */
  twin?: (updates: Partial<RecordType>) => { identity: Identity; updates: Partial<RecordType> };
  /** Whether a record is complete; editing an uncached record leaves a partial entry. */
  isWhole: (record: RecordType) => boolean;
  /** Nested objects that lists return only partially, so they are merged rather than replaced. */
  partialFields?: readonly string[];
  /**
   * How many components must show a record before a fetched page creates its entry; a single component can
   * use its own copy.
   */
  usageToCreate?: number;
  /** Entries are only ever whole records, so a field that one lacks is not taken from a component's own copy. */
  holdsWholeRecords?: boolean;
  retention: number;
};

/**
 * Merges an entry over a component's fallback record; memoized so that the same pair gives the same object.
 */
const mergeOverFallback = (() => {
  const laid = new WeakMap<object, WeakMap<object, object>>();
  return <RecordType extends object>(fallback: RecordType, entry: RecordType): RecordType => {
    if (entry === fallback) return entry;
    const ofEntry = laid.get(entry) ?? new WeakMap<object, object>();
    laid.set(entry, ofEntry);
    const known = ofEntry.get(fallback);
    if (known) return known as RecordType;
    const merged = mergeRecords(entry, mergeRecords(fallback, entry));
    ofEntry.set(fallback, merged);
    return merged;
  };
})();

/**
 * A normalized cache with one entry per record. Lists merge in what they fetch, writes edit it
 * optimistically, and components read through `useRead`, so a change shows everywhere.
 */
export const createGlobalCache = <RecordType extends object, Identity>({
  buildKey,
  identify,
  twin,
  isWhole,
  partialFields = [],
  usageToCreate = 0,
  holdsWholeRecords = false,
  retention,
}: GlobalCacheOptions<RecordType, Identity>) => {
  registerQueryDefaults(buildKey(), {
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: retention,
    structuralSharing: false,
  });

  const read = (queryClient: QueryClient, identity: Identity): RecordType | undefined => {
    const entry = queryClient.getQueryData<RecordType | null>(buildKey(identity));
    return entry && isWhole(entry) ? entry : undefined;
  };

  const entriesOf = (updates: Partial<RecordType>) =>
    [{ identity: identify(updates), updates }, ...(twin ? [twin(updates)] : [])].map(entry => ({
      queryKey: buildKey(entry.identity),
      updates: entry.updates,
    }));

  /** Changes a record's entry, or creates it. */
  const put = (
    queryClient: QueryClient,
    queryKey: QueryKey,
    change: (current: RecordType | undefined) => RecordType,
  ) => {
    const entry = queryClient.getQueryCache().get(hashKey(queryKey));
    const changed = (current?: RecordType) => withLatestEdits(entry, change(current));
    if (entry?.state.data) editQueryData(queryClient, queryKey, changed);
    else queryClient.setQueryData<RecordType>(queryKey, () => changed());
  };

  const merge = (queryClient: QueryClient, record: Partial<RecordType>) =>
    notifyManager.batch(() => {
      for (const { queryKey, updates } of entriesOf(record))
        put(queryClient, queryKey, current => mergeRecords(current, updates));
    });

  const mergeBatch = (
    queryClient: QueryClient,
    usage: GlobalCacheUsage,
    batchUpdates: readonly Partial<RecordType>[],
  ) => {
    const pending = new Map<string, { queryKey: QueryKey; updates: Partial<RecordType> }>();
    for (const record of batchUpdates) {
      const queryKey = buildKey(identify(record));
      const usageKey = stringifyGlobalCacheUsageKey(queryKey);
      const earlier = pending.get(usageKey);
      pending.set(usageKey, {
        queryKey,
        updates: earlier ? mergeRecords(earlier.updates, record, partialFields) : record,
      });
    }
    notifyManager.batch(() => {
      for (const [usageKey, { queryKey, updates }] of pending) {
        if (usage.getUsageCount(usageKey) >= usageToCreate || queryClient.getQueryData(queryKey))
          put(queryClient, queryKey, current => mergeRecords(current, updates, partialFields));
      }
    });
  };

  /** Stores whole records from the backend; unlike a merge, this clears the fields they lack. */
  const replace = (queryClient: QueryClient, records: readonly RecordType[]) =>
    notifyManager.batch(() => {
      for (const record of records)
        put(queryClient, buildKey(identify(record)), current => replaceEqualDeep(current, record));
    });

  /** An optimistic change. Its undo puts back what the entry held before, field by field. */
  const edit = (queryClient: QueryClient, updates: Partial<RecordType>) => {
    const edits = entriesOf(updates).map(({ queryKey, updates: changes }) => {
      const entry = queryClient.getQueryCache().build(queryClient, { queryKey });
      rememberEdit(entry, changes);
      return { entry, changes, previous: entry.state.data };
    });
    merge(queryClient, updates);
    return () => {
      for (const { entry, changes, previous } of edits) {
        forgetEdits(entry);
        editQueryData<RecordType>(queryClient, entry.queryKey, current =>
          restoreFields(current, changes, previous),
        );
      }
    };
  };

  /** The latest version of the given record; re-renders when it changes. */
  const useRead = <Fallback extends RecordType | undefined>(fallback: Fallback): Fallback => {
    const queryKey = buildKey(fallback && identify(fallback));
    const data = useRetainedData<RecordType | null>(queryKey);

    const { addUsage, removeUsage } = useGlobalCacheUsage();
    const usageKey = usageToCreate > 0 ? stringifyGlobalCacheUsageKey(queryKey) : undefined;
    useEffect(() => {
      if (!usageKey) return;
      addUsage(usageKey);
      return () => removeUsage(usageKey);
    }, [usageKey, addUsage, removeUsage]);

    if (!fallback || !data) return fallback;
    return (holdsWholeRecords ? data : mergeOverFallback<RecordType>(fallback, data)) as Fallback;
  };

  const bindGet =
    ({ queryClient }: CacheTools) =>
    (identity: Identity) =>
      read(queryClient, identity);

  const bindMerge =
    ({ queryClient }: CacheTools) =>
    (change: { updates: Partial<RecordType> }) =>
      merge(queryClient, change.updates);

  const bindMergeBatch =
    ({ queryClient, usage }: CacheTools) =>
    (change: { batchUpdates: readonly Partial<RecordType>[] }) =>
      mergeBatch(queryClient, usage, change.batchUpdates);

  return {
    buildKey,
    read,
    merge,
    mergeBatch,
    replace,
    edit,
    useRead,
    useGet: () => useBound(bindGet),
    useMerge: () => useBound(bindMerge),
    useMergeBatch: () => useBound(bindMergeBatch),
  };
};
