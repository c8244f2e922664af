/*
 * Creates and changes groups and their invites. Renaming, a new photo and new preferences update
 * the cached conversation first and return its undo, whereas creating a group or an invite link
 * waits for the backend, which supplies the id or the code. Most of the writes then refresh the
 * inbox lists and messages through `refreshListsAndMessages`. Creating a group also comes with a
 * search that recognises one made earlier from the same input.
 */
import { createOnce } from '@/api/cache/createOnce';
import { type FamilyTools, pagedFamily, recordFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { defineWrite, endpoint } from '@/api/cache/write';
import { requireResult } from '@/api/client/requireResult';
import type { InputOf } from '@/api/operations/operations';
import type {
  DirectQuibGroupInviteCriteria,
  DirectQuibGroupInviteRecord,
} from '@/api/records/DirectQuibGroupInvite';
import type { UserRecord } from '@/api/records/UserRecord';
import { refreshListsAndMessages } from './conversationSettings';
import { type OfConversation, updateConversation } from './conversations';
import { invalidateInbox } from './inbox';
import type { OwnConversation } from './readState';
import { retryUnlessBadRequest } from './retryUnlessBadRequest';

/** Members read an invite by its conversation, everybody else by its code. */
type InviteLookup = { zun: number; conversationId?: string; inviteCode?: string };

const plaintextDirectQuibGroupInvite = recordFamily<DirectQuibGroupInviteRecord, InviteLookup>({
  // `zun` isn't sent with the request. It is in the key so that accounts used on one device don't
  // share a cached invite.
  key: ({ zun, conversationId, inviteCode }) =>
    compactQueryKey(['plaintextDirectQuibGroupInvite', zun, conversationId, inviteCode]),
  fetch: async ({ apiClient }, { conversationId, inviteCode }) =>
    requireResult(
      'getDirectQuibGroupInviteV3',
      await apiClient.getDirectQuibGroupInviteV3({ conversationId, inviteCode }),
    ).result,
  // Whoever has the code can join the group.
  options: { retry: retryUnlessBadRequest, persist: 'never' },
});

export const {
  use: usePlaintextDirectQuibGroupInvite,
  useNonSuspenseWithRefreshOnMount: useFreshPlaintextDirectQuibGroupInvite,
  useInvalidate: useInvalidatePlaintextDirectQuibGroupInvite,
} = plaintextDirectQuibGroupInvite;

const pendingInvites = pagedFamily({
  key: ({ conversationId }: Partial<OfConversation>) =>
    compactQueryKey(['directQuibGroupInvites', conversationId]),
  fetch: async ({ apiClient }: FamilyTools, { conversationId }: OfConversation, cursor) =>
    requireResult(
      'getDirectQuibGroupInvites',
      await apiClient.getDirectQuibGroupInvites({ conversationId, cursor, limit: 20 }),
      'invites',
    ),
  itemsOf: page => page.result.invites,
  // Invites are told apart by the invited user, so the list expects one open invite per user in a
  // conversation.
  idOf: (invite: { invitee: UserRecord }) => invite.invitee.zun,
  options: { refetchOnMount: 'always' },
});

/** The invitations that haven't been answered yet. */
export const useGetDirectQuibGroupInvites = ({
  conversationId,
  enabled = true,
}: OfConversation & { enabled?: boolean }) => pendingInvites.useNonSuspense({ conversationId }, { enabled });

type NewGroup = { zun: number; participantZuns: number[]; name: string };

const createGroup = createOnce({
  create: async ({ apiClient }: FamilyTools, { participantZuns, name }: NewGroup) =>
    requireResult(
      'putDirectQuibGroupV3',
      await apiClient.putDirectQuibGroupV3({ participantZuns, name }),
      'conversationId',
    ),
  // Looks among the first 15 conversations of the default inbox for a group that fits the input
  // and isn't older than `since`. The result has the same shape as that of `create`, or is
  // undefined if no group fits.
  find: async ({ apiClient }, { zun, participantZuns, name }, since) => {
    const { conversations } = requireResult(
      'getDirectQuibInbox',
      await apiClient.getDirectQuibInbox({ category: 'default', limit: 15 }),
      'conversations',
    ).result;
    // Whoever doesn't follow the creator is only invited, and missing from the participants.
    const isMember = (user: UserRecord) => user.zun === zun || participantZuns.includes(user.zun);
    // Each participant has to be expected, but not every expected user has to be there. If 1
    // creates a group with 2 and 3, a group of 1 and 2 fits, and one of 1 and 4 doesn't. A missing
    // creation time counts as 0, so it fails against any later `since`.
    const group = conversations.find(
      ({ isGroup, createdAt = 0, adminZuns, participants, ...conversation }) =>
        isGroup &&
        conversation.name === name &&
        createdAt >= since &&
        adminZuns?.includes(zun) &&
        participants.every(isMember),
    );
    return group && { result: { conversationId: group.conversationId } };
  },
});

export const useCreatePlaintextDirectQuibGroup = defineWrite({
  call: createGroup,
  onSuccess: ({ queryClient }, { zun }) => void invalidateInbox(queryClient, { zun, category: 'default' }),
});

export const useRenamePlaintextDirectQuibGroup = defineWrite({
  // Undefined values are ignored when updates are merged, so changing only the name leaves the
  // cached description as it was.
  optimistic: (
    { queryClient },
    { conversationId, name, description }: OwnConversation & { name?: string; description?: string },
  ) => updateConversation(queryClient, { conversationId, name, description }),
  call: async ({ apiClient }, { conversationId, name, description }) =>
    (await apiClient.postDirectQuibGroupNameV3({ conversationId, name, description })).data,
  onSuccess: refreshListsAndMessages,
});

/** Without a `photoUrl`, removes the photo. */
export const useChangePhotoInPlaintextDirectQuibGroup = defineWrite({
  // An omitted photo needs a defined value here, because the merge ignores undefined and would
  // keep the old photo in the cache. The request still gets `photoUrl` as the caller gave it.
  optimistic: ({ queryClient }, { conversationId, photoUrl = '' }: OwnConversation & { photoUrl?: string }) =>
    updateConversation(queryClient, { conversationId, photoUrl }),
  call: async ({ apiClient }, { conversationId, photoUrl }) =>
    (await apiClient.postDirectQuibGroupPhotoUrlV3({ conversationId, photoUrl })).data,
  onSuccess: refreshListsAndMessages,
});

export const useUpdateDirectQuibGroupPreferences = defineWrite({
  // The preferences are merged into the cached ones, so those left out of the input keep their
  // values.
  optimistic: (
    { queryClient },
    { conversationId, ...groupPreferences }: InputOf<'updateDirectQuibGroupPreferences'>,
  ) => updateConversation(queryClient, { conversationId, groupPreferences }),
  call: endpoint('updateDirectQuibGroupPreferences'),
});

/** With a code, replaces that link's criteria; without, the backend issues a new link. Resolves to the code. */
export const useCreatePlaintextDirectQuibGroupInvite = defineWrite({
  call: async (
    { apiClient },
    {
      conversationId,
      inviteCode,
      criteria,
    }: OwnConversation & { inviteCode?: string; criteria?: DirectQuibGroupInviteCriteria },
  ) =>
    requireResult(
      'putDirectQuibGroupInviteV3',
      await apiClient.putDirectQuibGroupInviteV3({ conversationId, inviteCode, criteria }),
      'inviteCode',
    ).result.inviteCode,
  onSuccess: refreshListsAndMessages,
  // Names the invite as members look it up, by conversation and without a code. An entry read by
  // its code has another key.
  invalidates: ({ zun, conversationId }) => [
    plaintextDirectQuibGroupInvite.buildKey({ zun, conversationId }),
  ],
  // The old link on the screen may no longer work.
  refetchesAfterFailure: true,
});
