/*
 * Two account-level writes: one switches advanced protection on or off with a custody-signed
 * request, the other starts an account deletion. When the switch succeeds, the cached app context
 * is edited and also invalidated, so the new state shows without waiting for the refetch.
 */
import { buildUserAppContextKey } from '@/api/app/userAppContext';
import { editQueryData } from '@/api/cache/editQueryData';
import { defineWrite } from '@/api/cache/write';
import { signCustodyRequest } from '@/api/client/custodyBearer';
import type { UserAppContextRecord } from '@/api/records/UserAppContextRecord';

export const useSetupAdvancedProtection = defineWrite({
  call: async (
    { apiClient },
    { enabled, signMessage }: { enabled: boolean; signMessage: (message: string) => Promise<string> },
  ) => {
    // Signing has to come first: it yields both the authRequest for the body and the options that
    // the same request is sent with.
    const { authRequest, options } = await signCustodyRequest({ signMessage });
    return (await apiClient.setupAdvancedProtection({ enabled, authRequest }, options)).data.result;
  },
  onSuccess: ({ queryClient }, { enabled }) =>
    editQueryData<UserAppContextRecord>(queryClient, buildUserAppContextKey(), context => ({
      ...context,
      emailLoginDisabled: enabled,
    })),
  invalidates: () => [buildUserAppContextKey()],
});

/** Has the backend email a link that deletes the account. */
export const useRequestAccountDelete = defineWrite({
  call: async ({ apiClient }) => void (await apiClient.requestAccountDelete()),
});
