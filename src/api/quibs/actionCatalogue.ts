/*
 * Lists and searches the catalogue of actions page by page, and reads a single action by its URL.
 * Both lists identify an action through catalogueActionKey.
 */
import { type FamilyTools, pagedFamily, recordFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { requireResult } from '@/api/client/requireResult';
import { searchOptions } from '@/api/explore/searchOptions';
import type { CatalogueAction } from '@/api/records/QuibAction';

/**
 * The name is part of the identity, so two actions at one URL stay distinct.
 */
export const catalogueActionKey = ({ actionUrl, name }: CatalogueAction) => `${actionUrl}:${name}`;

export const { use: useDiscoverActions } = pagedFamily({
  // The cursor stays out of the key because all pages of a list belong to one entry.
  key: ({ list }: { list?: string }) => compactQueryKey(['discoverActions', list]),
  fetch: async ({ apiClient }: FamilyTools, { list }: { list: string }, cursor) =>
    requireResult('discoverActions', await apiClient.discoverActions({ cursor, list, limit: 15 }), 'actions'),
  itemsOf: page => page.result.actions,
  idOf: catalogueActionKey,
});

type Search = { q: string; limit: number };

const { use: useSearch } = pagedFamily({
  // Unlike the fixed 15 above, limit varies by caller, so it's in the key to keep differently
  // sized pages apart.
  key: ({ q, limit }: Partial<Search>) => compactQueryKey(['searchActions', q, limit]),
  fetch: async ({ apiClient }: FamilyTools, { q, limit }: Search, cursor) =>
    requireResult('searchActions', await apiClient.searchActions({ cursor, q, limit }), 'actions'),
  itemsOf: page => page.result.actions,
  idOf: catalogueActionKey,
  options: searchOptions,
});

export const useSearchActions = ({ q, limit = 25 }: { q: string; limit?: number }) => useSearch({ q, limit });

export const { use: useVellomireAction } = recordFamily({
  key: ({ actionUrl }: { actionUrl?: string }) => ['vellomireAction', actionUrl],
  // Caches the whole response, so readers go through result.action.
  fetch: async ({ apiClient }, params: { actionUrl: string }) =>
    requireResult('getVellomireAction', await apiClient.getVellomireAction(params), 'action'),
});
