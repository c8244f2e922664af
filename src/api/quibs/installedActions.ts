import { buildUserAppContextKey } from '@/api/app/userAppContext';
import type { FamilyTools } from '@/api/cache/family';
import { invalidate } from '@/api/cache/invalidate';
import { defineWrite, endpoint } from '@/api/cache/write';
import type { InputOf } from '@/api/operations/operations';

/** Each position refers to the order that the previous write left. */
const inOrder = { target: {} };

// The user app context owns the installed list. Adding waits for it, so that the bar shows the action at once.
const refreshContext = ({ queryClient }: FamilyTools) => invalidate(queryClient, buildUserAppContextKey());

export const useAddQuibAction = defineWrite({ call: endpoint('addQuibAction'), onSuccess: refreshContext });

export const useEnableQuibAction = defineWrite({
  call: endpoint('enableQuibAction'),
  onSuccess: refreshContext,
});

export const useDeleteUserQuibAction = defineWrite({
  call: ({ apiClient }, action: InputOf<'deleteUserQuibAction'>) =>
    apiClient.deleteUserQuibAction(action, inOrder),
  invalidates: () => [buildUserAppContextKey()],
});

export const useSetUserQuibActionPosition = defineWrite({
  call: ({ apiClient }, move: InputOf<'setUserQuibActionPosition'>) =>
    apiClient.setUserQuibActionPosition(move, inOrder),
  invalidates: () => [buildUserAppContextKey()],
});
