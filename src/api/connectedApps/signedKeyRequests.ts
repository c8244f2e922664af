import { type FamilyTools, recordFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { defineWrite } from '@/api/cache/write';
import { requireResult } from '@/api/client/requireResult';
import type { PaymentMethod } from '@/api/operations/connectedApps';
import type { InputOf } from '@/api/operations/operations';
import type { SignedKeyRequestRecord } from '@/api/records/ConnectedApps';
import { isUnsettled, withIdempotencyKey } from '@/api/zints/withIdempotencyKey';
import { buildZintsOfferingKey } from '@/api/zints/zintsOffering';
import { buildZintTransactionsKey } from '@/api/zints/zintTransactions';
import { newDeadline, type SignDigest } from './consent';

const signedKeyRequestFamily = recordFamily({
  key: ({ token, deadline }: Partial<InputOf<'getSignedKeyRequest'>>) =>
    compactQueryKey(['signedKeyRequest', token, deadline]),
  fetch: async ({ apiClient }, parameters: InputOf<'getSignedKeyRequest'>) =>
    requireResult('getSignedKeyRequest', await apiClient.getSignedKeyRequest(parameters), 'signedKeyRequest'),
  options: { persist: 'never' },
});

export const { use: useSignedKeyRequest, useInvalidate: useInvalidateSignedKeyRequest } =
  signedKeyRequestFamily;

type Approver = { token: string; signDigest: SignDigest };

/** Reads the request's digest for a new deadline and signs it. */
const signRequest = async (tools: FamilyTools, { token, signDigest }: Approver) => {
  const deadline = newDeadline();
  const request = (await signedKeyRequestFamily.buildFetcher(tools, { token, deadline })()).result
    .signedKeyRequest;
  if (!request.approveMessageHash) throw new Error('The key request has no digest to sign');
  return { request, approval: { token, deadline, signature: await signDigest(request.approveMessageHash) } };
};

const markApproved = ({ queryClient }: FamilyTools, { token }: Approver, request: SignedKeyRequestRecord) =>
  queryClient.setQueryData(signedKeyRequestFamily.buildKey({ token }), {
    result: { signedKeyRequest: { ...request, state: 'approved' } },
  });

export const useSimulateCreateSignedKeyRequest = defineWrite({
  call: async (tools, input: Approver) => {
    await tools.apiClient.simulateCreateSignedKeyRequest((await signRequest(tools, input)).approval);
  },
});

export const useApproveSignedKeyRequest = defineWrite({
  call: async (tools, input: Approver & { paymentMethod: PaymentMethod }) => {
    const { request, approval } = await signRequest(tools, input);
    await tools.apiClient.approveSignedKeyRequest({ ...approval, paymentMethod: input.paymentMethod });
    return request;
  },
  onSuccess: markApproved,
});

const purchaseOf = (token: string) => `connect-app:${token}`;

export const mayHavePaidToConnect = (token: string) => isUnsettled(purchaseOf(token));

export const usePayZintsAndConnectApp = defineWrite({
  call: async (tools, input: Approver & { zintsOfferingToken: string }) => {
    const { token, zintsOfferingToken } = input;
    const { request, approval } = await signRequest(tools, input);
    await withIdempotencyKey(purchaseOf(token), zintsIdempotencyKey =>
      tools.apiClient.payZintsAndConnectApp({ ...approval, zintsIdempotencyKey, zintsOfferingToken }),
    );
    return request;
  },
  onSuccess: markApproved,
  invalidates: () => [buildZintsOfferingKey(), buildZintTransactionsKey()],
  // The price may have changed since it was read.
  refetchesAfterFailure: true,
});
