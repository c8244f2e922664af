/*
 * Updates the cache when the viewer gains or loses a role in a channel. `setCachedRole` edits the
 * lists of channel keys in the user app context and hands back an undo. `selfRoleSteps` combines
 * that with the membership flags and the steps of a follow, in the form that `defineWrite` takes,
 * so different writes can share it.
 */
import type { QueryClient } from '@tanstack/react-query';
import { buildUserAppContextKey } from '@/api/app/userAppContext';
import { editQueryData } from '@/api/cache/editQueryData';
import type { FamilyTools } from '@/api/cache/family';
import { globalChannels } from '@/api/cache/globalCaches';
import type { ChannelRole } from '@/api/records/ChannelUser';
import type { UserAppContextRecord } from '@/api/records/UserAppContextRecord';
import { followSteps } from './channelFollows';
import { buildUserChannelsForCategoryKey } from './channelLists';
import { channelUserListKeys } from './channelUsers';

type SelfRole = { channelKey: string; role: ChannelRole };

/**
 * Plain members have no list here, so for them `setCachedRole` leaves the context as it is.
 */
const roleFields = { owner: 'adminForChannelKeys', moderator: 'modOfChannelKeys' } as const;

/** Grants or revokes a role in the cached user app context. The undo reverts only an actual change. */
export const setCachedRole = (queryClient: QueryClient, { channelKey, role }: SelfRole, hasRole: boolean) => {
  let hasChanged = false;
  const set = (isListed: boolean) =>
    editQueryData<UserAppContextRecord>(queryClient, buildUserAppContextKey(), context => {
      if (role === 'member') return context;
      const keys = context[roleFields[role]] ?? [];
      // If "ferns" is already in `adminForChannelKeys`, granting the owner role stops here and
      // `hasChanged` stays false. A refused write then leaves that earlier ownership in place.
      if (keys.includes(channelKey) === isListed) return context;
      hasChanged = true;
      const edited = isListed ? [...keys, channelKey] : keys.filter(key => key !== channelKey);
      return { ...context, [roleFields[role]]: edited };
    });
  set(hasRole);
  // Applies the opposite edit to the context as it is by then, instead of putting back a snapshot,
  // so changes made to it in the meantime are kept.
  return () => hasChanged && set(!hasRole);
};

/** What every write that gives the viewer a role does to the cache. Taking a role also follows the channel. */
export const selfRoleSteps = {
  optimistic: (tools: FamilyTools, { channelKey: key, role }: SelfRole) => {
    const { queryClient } = tools;
    return [
      globalChannels.edit(queryClient, { key, viewerContext: { isMember: true, canQuib: true } }),
      setCachedRole(queryClient, { channelKey: key, role }, true),
      ...followSteps.optimistic(tools, { feedKey: key }),
    ];
  },
  onSuccess: followSteps.onSuccess,
  // Needs only the channel key, so a write whose input carries no role can use it as well.
  invalidates: ({ channelKey }: Pick<SelfRole, 'channelKey'>) => [
    ...followSteps.invalidates({ feedKey: channelKey }),
    ...channelUserListKeys(channelKey),
    buildUserChannelsForCategoryKey(),
  ],
};
