import { invalidate } from '@/api/cache/invalidate';
import { defineWrite, endpoint } from '@/api/cache/write';
import { buildUserAppContextKey } from './userAppContext';

/** Tells the backend that the user has seen a prompt, and refreshes the state that depends on it. */
export const useMarkPromptedFor = defineWrite({
  call: endpoint('markPromptedFor'),
  onSuccess: ({ queryClient }) => invalidate(queryClient, buildUserAppContextKey()),
});
