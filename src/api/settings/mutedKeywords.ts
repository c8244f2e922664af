/*
 * Reads the viewer's muted words, as a list and one at a time, and adds or removes a word
 * optimistically. Both writes go through editWord, which changes the list and the word's own cache
 * entry together and hands back the undo. The list matches words without regard to case, while the
 * key of a single word keeps the spelling it is given.
 */
import type { QueryClient } from '@tanstack/react-query';
import { editQueryData } from '@/api/cache/editQueryData';
import { recordFamily } from '@/api/cache/family';
import { invalidate } from '@/api/cache/invalidate';
import { compactQueryKey } from '@/api/cache/queryKey';
import { defineWrite, endpoint } from '@/api/cache/write';
import { requireResult } from '@/api/client/requireResult';
import type { ResponseOf } from '@/api/operations/operations';
import type { MutedKeywordRecord } from '@/api/operations/settings';

type Word = { keyword: string };
type MutedList = ResponseOf<'getMutedKeywords'>;

const mutedKeywordsFamily = recordFamily({
  key: () => ['mutedKeywords'],
  fetch: async ({ apiClient }) =>
    requireResult('getMutedKeywords', await apiClient.getMutedKeywords(), 'mutedKeywords'),
  options: { staleTime: 0 },
});

export const { use: useMutedKeywords } = mutedKeywordsFamily;

const mutedKeyword = recordFamily({
  key: ({ keyword }: Partial<Word>) => compactQueryKey(['mutedKeyword', keyword]),
  fetch: async ({ apiClient }, word: Word) =>
    requireResult('getMutedKeyword', await apiClient.getMutedKeyword(word), 'mutedKeyword').result,
  options: { staleTime: 0 },
});

/**
 * An empty keyword disables the query, so the hook can be called before there is a word to look
 * up.
 */
export const useMutedKeyword = ({ keyword = '' }: Partial<Word>) =>
  mutedKeyword.useNonSuspense({ keyword }, { enabled: !!keyword });

const isSameKeyword = (a: string, b: string) => a.toLowerCase() === b.toLowerCase();

/**
 * Derives keywords from the records, so the two halves of the response can't drift apart.
 */
const listOf = (mutedKeywords: MutedKeywordRecord[]): MutedList => ({
  result: { mutedKeywords, keywords: mutedKeywords.map(({ keyword }) => keyword) },
});

/** Replaces or removes one word. The undo touches only that word, since others may change meanwhile. */
const editWord = (queryClient: QueryClient, keyword: string, record: MutedKeywordRecord | undefined) => {
  // Takes out the word's present entry before inserting next, so the word occurs once at most,
  // whatever its case. With others [b, c] and index 1, the list becomes [b, next, c]; without next
  // it stays [b, c].
  const put = (next: MutedKeywordRecord | undefined, index: number) => {
    editQueryData<MutedList>(queryClient, mutedKeywordsFamily.buildKey(), ({ result }) => {
      const others = result.mutedKeywords.filter(other => !isSameKeyword(other.keyword, keyword));
      return listOf([...others.slice(0, index), ...(next ? [next] : []), ...others.slice(index)]);
    });
    const queryKey = mutedKeyword.buildKey({ keyword });
    if (next) queryClient.setQueryData(queryKey, { mutedKeyword: next });
    else queryClient.removeQueries({ queryKey });
  };
  const before =
    queryClient.getQueryData<MutedList>(mutedKeywordsFamily.buildKey())?.result.mutedKeywords ?? [];
  // Has to be found before put(record, 0) moves the word to the front. If the word is absent,
  // index is -1 and before[-1] is undefined, so the undo removes the word instead of restoring it.
  const index = before.findIndex(other => isSameKeyword(other.keyword, keyword));
  put(record, 0);
  return () => {
    put(before[index], Math.max(index, 0));
    return invalidate(queryClient, mutedKeywordsFamily.buildKey());
  };
};

export const useAddMuteKeyword = defineWrite({
  optimistic: ({ queryClient }, record: MutedKeywordRecord) => editWord(queryClient, record.keyword, record),
  call: endpoint('addMuteKeyword'),
  invalidates: () => [mutedKeywordsFamily.buildKey()],
});

export const useRemoveMuteKeyword = defineWrite({
  optimistic: ({ queryClient }, { keyword }: Word) => editWord(queryClient, keyword, undefined),
  call: endpoint('removeMuteKeyword'),
  invalidates: () => [mutedKeywordsFamily.buildKey()],
});
