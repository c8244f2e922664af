import { type FamilyTools, useOperation } from '@/api/cache/family';
import type { InputOf } from '@/api/operations/operations';

const bindUpdate =
  ({ apiClient, queryClient }: FamilyTools) =>
  async (changes: InputOf<'updateUser'>) => {
    const response = await apiClient.updateUser(changes);
    // The profile is drawn in too many places to name them.
    void queryClient.invalidateQueries();
    return response;
  };

/** Changes the given parts of the current user's profile. */
export const useUpdateUser = () => useOperation(bindUpdate);
