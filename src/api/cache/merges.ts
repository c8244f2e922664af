/*
 * Binds the global caches' batch functions to the query client and usage counts, so that a fetcher
 * can pass on a page's records without knowing either. Each function first filters out whatever is
 * not a plain record, because the caches destructure a record to identify it and a `null` would
 * throw.
 */
import { isPlainRecord } from '@/utilities/records';
import { globalChannels, globalConversations, globalFrames, globalQuibs, globalUsers } from './globalCaches';
import { type CacheTools, useBound } from './useBound';

const bindMerges = ({ queryClient, usage }: CacheTools) => ({
  quibs: (records: Parameters<typeof globalQuibs.mergeBatch>[2]) =>
    globalQuibs.mergeBatch(queryClient, usage, records.filter(isPlainRecord)),
  users: (records: Parameters<typeof globalUsers.mergeBatch>[2]) =>
    globalUsers.mergeBatch(queryClient, usage, records.filter(isPlainRecord)),
  channels: (records: Parameters<typeof globalChannels.mergeBatch>[2]) =>
    globalChannels.mergeBatch(queryClient, usage, records.filter(isPlainRecord)),
  // Replaces rather than merges, so a field missing from the newly fetched conversation is cleared
  // instead of surviving from the older one.
  conversations: (records: Parameters<typeof globalConversations.replace>[1]) =>
    globalConversations.replace(queryClient, records.filter(isPlainRecord)),
  frames: (records: Parameters<typeof globalFrames.mergeBatch>[2]) =>
    globalFrames.mergeBatch(queryClient, usage, records.filter(isPlainRecord)),
});

/** Functions that fetchers use to merge a page's records into the global caches. */
export type Merges = ReturnType<typeof bindMerges>;

export const useMerges = (): Merges => useBound(bindMerges);
