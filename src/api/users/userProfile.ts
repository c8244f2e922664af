import { defineWrite } from '@/api/cache/write';
import type { InputOf } from '@/api/operations/operations';

/** Changes the given parts of the current user's profile. */
export const useUpdateUser = defineWrite({
  call: ({ apiClient }, changes: InputOf<'updateUser'>) => apiClient.updateUser(changes),
  // The profile appears in too many queries to list them.
  onSuccess: ({ queryClient }) => void queryClient.invalidateQueries(),
});
