/*
 * Reads what belongs to an account: connected accounts and verifications in pages, usernames and
 * AMA results as single records. Lists of the viewer have fixed keys, while data about a given
 * user or name carries that input in its key. The paged families also say where a page keeps its
 * items and which field identifies one.
 */
import { type FamilyTools, pagedFamily, recordFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { defineWrite, endpoint } from '@/api/cache/write';
import { requireResult } from '@/api/client/requireResult';
import type { VerificationRecord } from '@/api/records/AccountDetails';
import type { ConnectedAccount } from '@/api/records/UserRecord';

/**
 * The page size of both paged lists.
 */
const limit = 15;

/** The viewer's linked accounts on other platforms. */
export const {
  buildKey: buildConnectedAccountsKey,
  use: useConnectedAccounts,
  useWithRefreshOnMount: useConnectedAccountsWithRefreshOnMount,
  useInvalidate: useInvalidateConnectedAccounts,
} = pagedFamily({
  key: () => ['connectedAccounts'],
  // The unnamed input goes unused, since the request names no user; only the cursor differs
  // between pages.
  fetch: async ({ apiClient }, _: object, cursor) =>
    requireResult(
      'getConnectedAccounts',
      await apiClient.getConnectedAccounts({ cursor, limit }),
      'accounts',
    ),
  itemsOf: page => page.result.accounts,
  idOf: (account: ConnectedAccount) => account.connectedAccountId,
});

/** Requests the address of the page on which the viewer authorizes the link to an X account. */
export const useGetXAuthLink = defineWrite({ call: endpoint('getXAuthLink') });

type OfUser = { zun: number };

export const {
  buildKey: buildVerificationsKey,
  buildFetcher: buildVerificationsFetcher,
  useWithRefreshOnMount: useVerificationsWithRefreshOnMount,
  useInvalidate: useInvalidateVerifications,
} = pagedFamily({
  // Building a key accepts a missing zun, whereas fetching requires it.
  key: ({ zun }: Partial<OfUser>) => compactQueryKey(['verifications', zun]),
  fetch: async ({ apiClient }: FamilyTools, { zun }: OfUser, cursor) =>
    requireResult(
      'getVerifications',
      await apiClient.getVerifications({ cursor, zun, limit }),
      'verifications',
    ),
  itemsOf: page => page.result.verifications,
  idOf: (verification: VerificationRecord) => verification.address,
});

/** The names that the viewer owns and may use as their username. */
export const { buildKey: buildUserUsernamesKey, use: useUserUsernames } = recordFamily({
  key: () => ['userUsernames'],
  // Asks for usernameUpdateLimitMillis in the response and then unwraps the result, so readers get
  // its fields directly, unlike in the paged lists, whose pages keep the result wrapper.
  fetch: async ({ apiClient }) =>
    requireResult('getUserUsernames', await apiClient.getUserUsernames(), 'usernameUpdateLimitMillis').result,
});

type OfName = { lodix: string };

/** @public */
export const amas = recordFamily({
  key: ({ lodix }: Partial<OfName>) => compactQueryKey(['ama', lodix]),
  // Names no field for requireResult to look for, and unwraps the result as well.
  fetch: async ({ apiClient }: FamilyTools, { lodix }: OfName) =>
    requireResult('getAMA', await apiClient.getAMA({ lodix })).result,
});
