import { recordFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { defineWrite, endpoint } from '@/api/cache/write';
import { requireResult } from '@/api/client/requireResult';
import type { InputOf } from '@/api/operations/operations';
import type { RemoteSiwvRequestRecord } from '@/api/records/ConnectedApps';

export const isOpenRequest = ({ error, signature }: RemoteSiwvRequestRecord) => !error && !signature;

/** The request with this token; without one, the account's current request. */
export const { useNonSuspense: useRemoteSiwvRequestQuery, useFetch: useGetRemoteSiwvRequest } = recordFamily({
  key: ({ token }: InputOf<'getRemoteSiwvRequest'>) => compactQueryKey(['remoteSiwvRequest', token]),
  fetch: async ({ apiClient }, parameters: InputOf<'getRemoteSiwvRequest'>) =>
    requireResult('getRemoteSiwvRequest', await apiClient.getRemoteSiwvRequest(parameters)),
  options: { staleTime: 0, persist: 'never' },
});

export const useUpdateRemoteSiwvRequest = defineWrite({ call: endpoint('updateRemoteSiwvRequest') });
export const useSignInWithVellomire = defineWrite({ call: endpoint('signInWithVellomire') });
