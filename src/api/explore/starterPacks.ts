import type { InfiniteData } from '@tanstack/react-query';
import { createOnce } from '@/api/cache/createOnce';
import { editQueryData } from '@/api/cache/editQueryData';
import { type FamilyTools, pagedFamily, recordFamily, useOperation } from '@/api/cache/family';
import { globalUsers } from '@/api/cache/globalCaches';
import { compactQueryKey } from '@/api/cache/queryKey';
import { listOfUsers } from '@/api/cache/recordLists';
import { defineWrite } from '@/api/cache/write';
import { acceptMissing } from '@/api/client/apiErrors';
import { requireResult } from '@/api/client/requireResult';
import type { ResponseOf } from '@/api/operations/operations';
import type { StarterPackRecord } from '@/api/records/StarterPackRecord';
import type { UserRecord } from '@/api/records/UserRecord';
import { editFollow } from '@/api/users/follows';

type ById = { id: string };
type ByCreator = { zun: number };
type PackPages = InfiniteData<ResponseOf<'getStarterPacks'>>;

const limit = 15;

const starterPackFamily = recordFamily({
  key: ({ id }: Partial<ById>) => compactQueryKey(['starterPack', id]),
  fetch: async ({ apiClient }: FamilyTools, { id }: ById) =>
    requireResult('getStarterPack', await apiClient.getStarterPack({ id }), 'starterPack').result,
});

export const { use: useStarterPack } = starterPackFamily;

const starterPacksFamily = pagedFamily({
  key: ({ zun }: Partial<ByCreator>) => compactQueryKey(['starterPacks', zun]),
  fetch: async ({ apiClient }: FamilyTools, { zun }: ByCreator, cursor) =>
    requireResult('getStarterPacks', await apiClient.getStarterPacks({ zun, cursor, limit }), 'starterPacks'),
  itemsOf: page => page.result.starterPacks,
  idOf: (pack: StarterPackRecord) => pack.id,
});

export const { use: useStarterPacks } = starterPacksFamily;

const members = pagedFamily({
  key: ({ id }: Partial<ById>) => compactQueryKey(['starterPackUsers', id]),
  ...listOfUsers(({ apiClient }, { id }: ById, cursor) =>
    apiClient.getStarterPackUsers({ cursor, id, limit }),
  ),
});

export const { useNonSuspense: useStarterPackUsers } = members;

const bindFetchAllUsers =
  ({ apiClient }: FamilyTools) =>
  async ({ id }: ById) => {
    const users: UserRecord[] = [];
    const cursors = new Set<string | undefined>();
    let cursor: string | undefined;
    do {
      if (cursors.has(cursor)) throw new Error('The member list repeats a page');
      cursors.add(cursor);
      const { data } = await apiClient.getStarterPackUsers({ cursor, id, limit: 100 });
      users.push(...data.result.users);
      cursor = data.next?.cursor;
    } while (cursor);
    return users;
  };

/** Every member, never from the cache: an update sends the whole list, so whoever is missing would be removed. */
export const useFetcAllStarterPackUsers = () => useOperation(bindFetchAllUsers);

const editPages = (
  data: PackPages,
  edit: (packs: StarterPackRecord[], page: number) => StarterPackRecord[],
) => ({
  ...data,
  pages: data.pages.map((page, index) => ({
    ...page,
    result: { starterPacks: edit(page.result.starterPacks, index) },
  })),
});

const removePack = (data: PackPages, id: string) =>
  editPages(data, packs => packs.filter(pack => pack.id !== id));

const prependPack = (data: PackPages, pack: StarterPackRecord) =>
  editPages(removePack(data, pack.id), (packs, page) => (page ? packs : [pack, ...packs]));

/** `zun` is the creator's. It only chooses the cached list to edit. */
type PackContent = ByCreator & { name: string; description: string; zuns: number[]; labels: string[] };

const createPack = createOnce({
  create: async ({ apiClient }: FamilyTools, { zun: _, ...content }: PackContent) =>
    requireResult('createStarterPack', await apiClient.createStarterPack(content), 'starterPack').result
      .starterPack,
  find: async ({ apiClient }, { zun, name, description, labels }) =>
    requireResult(
      'getStarterPacks',
      await apiClient.getStarterPacks({ zun, limit }),
      'starterPacks',
    ).result.starterPacks.find(
      pack =>
        pack.name === name && pack.description === description && String(pack.labels) === String(labels),
    ),
});

export const useCreateStarterPack = defineWrite({
  call: createPack,
  onSuccess: ({ queryClient }, { zun }, starterPack) => {
    queryClient.setQueryData(starterPackFamily.buildKey({ id: starterPack.id }), { starterPack });
    editQueryData<PackPages>(queryClient, starterPacksFamily.buildKey({ zun }), data =>
      prependPack(data, starterPack),
    );
  },
});

export const useUpdateStarterPack = defineWrite({
  call: ({ apiClient }, { zun: _, ...content }: PackContent & ById) => apiClient.updateStarterPack(content),
  invalidates: ({ id, zun }) => [
    starterPackFamily.buildKey({ id }),
    starterPacksFamily.buildKey({ zun }),
    members.buildKey({ id }),
  ],
});

export const useDeleteStarterPack = defineWrite({
  call: ({ apiClient }, { id }: ByCreator & ById) => apiClient.deleteStarterPack({ id }).catch(acceptMissing),
  onSuccess: ({ queryClient }, { zun, id }) =>
    editQueryData<PackPages>(queryClient, starterPacksFamily.buildKey({ zun }), data => removePack(data, id)),
});

/** Shows the loaded members as followed at once; the backend follows the others too. */
export const useFollowAllStarterPackUsers = defineWrite({
  optimistic: (tools, { id, follower }: ById & { follower: UserRecord }) => {
    const { queryClient } = tools;
    const loaded = members.flatten(queryClient.getQueryData(members.buildKey({ id }))) ?? [];
    return loaded.flatMap(member => {
      // The list's own copy misses the follows made since it was loaded.
      const followee = globalUsers.read(queryClient, member) ?? member;
      if (followee.zun === follower.zun || followee.viewerContext?.following) return [];
      return editFollow(tools, { followee, follower }, true);
    });
  },
  call: ({ apiClient }, { id }) => apiClient.followAllStarterPackUsers({ id }),
});
