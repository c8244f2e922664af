import { defineWrite, endpoint } from '@/api/cache/write';
import type { InputOf } from '@/api/operations/operations';
import { buildVerificationsKey } from './accountDetails';
import { buildUserKey } from './users';

type OfUser = { zun: number };

const invalidates = ({ zun }: OfUser) => [buildUserKey({ zun }), buildVerificationsKey({ zun })];

/** `token` is a custody verification token. */
export const usePutVerification = defineWrite({
  call: async (
    { apiClient },
    { signedClaim, token }: OfUser & InputOf<'putVerification'> & { token: string },
  ) => {
    await apiClient.putVerification({ signedClaim }, { headers: { Authorization: `Bearer ${token}` } });
  },
  invalidates: input => invalidates(input),
});

export const useDeleteVerification = defineWrite({
  call: async ({ apiClient }, { signerAddress, protocol }: OfUser & InputOf<'deleteVerification'>) => {
    await apiClient.deleteVerification({ signerAddress, protocol });
  },
  invalidates: input => invalidates(input),
});

export const useSendConnectAddressLinkEmail = defineWrite({ call: endpoint('sendConnectAddressLinkEmail') });

export const useMarkVerificationsStart = defineWrite({ call: endpoint('markVerificationsStart') });
