import { type FamilyTools, useOperation } from '@/api/cache/family';
import { getNextPageCursor } from '@/api/cache/pages';
import { defineWrite, endpoint } from '@/api/cache/write';
import { acceptMissing } from '@/api/client/apiErrors';
import type { InputOf } from '@/api/operations/operations';
import type { VerificationRecord } from '@/api/records/AccountDetails';
import { buildVerificationsFetcher, buildVerificationsKey } from './accountDetails';
import { buildUserKey } from './users';

type OfUser = { zun: number };

const bindFetchAll = (tools: FamilyTools) => async (user: OfUser) => {
  const fetchPage = buildVerificationsFetcher(tools, user);
  const verifications: VerificationRecord[] = [];
  let cursor: string | undefined;
  do {
    const page = await fetchPage({ pageParam: cursor });
    verifications.push(...page.result.verifications);
    cursor = getNextPageCursor(page);
  } while (cursor);
  return verifications;
};

/** Requests every page; the cached list may hold only the first. */
export const useFetchAllVerifications = () => useOperation(bindFetchAll);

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
  refetchesAfterFailure: true,
});

export const useDeleteVerification = defineWrite({
  call: async ({ apiClient }, { signerAddress, protocol }: OfUser & InputOf<'deleteVerification'>) => {
    await apiClient.deleteVerification({ signerAddress, protocol }).catch(acceptMissing);
  },
  invalidates: input => invalidates(input),
  refetchesAfterFailure: true,
});

export const useSendConnectAddressLinkEmail = defineWrite({ call: endpoint('sendConnectAddressLinkEmail') });
