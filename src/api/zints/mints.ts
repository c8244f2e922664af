import { recordFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { defineWrite } from '@/api/cache/write';
import { requireResult } from '@/api/client/requireResult';
import type { InputOf } from '@/api/operations/operations';
import type { MintToken } from '@/api/records/Mint';
import { useInterval } from '@/utilities/hooks';
import { runningPurchase, settlePurchase, withIdempotencyKey } from './withIdempotencyKey';
import { buildZintTransactionsKey } from './zintTransactions';

const offeringInterval = 60_000;
const statusInterval = 10_000;

const usePolling = <Query extends { refetch: () => unknown }>(query: Query, interval: number) => {
  useInterval(query.refetch, interval);
  return query;
};

export const { use: useAvailableWalletsToMintTo } = recordFamily({
  key: () => ['availableWalletsToMintTo'],
  fetch: async ({ apiClient }) =>
    requireResult('getAvailableWalletsToMintTo', await apiClient.getAvailableWalletsToMintTo(), 'wallets')
      .result,
  // The owner may have removed an address, for example because somebody else has its key.
  options: { staleTime: 0 },
});

type OfferedToken = InputOf<'getMintWithZintsOffering'>;

const offering = recordFamily({
  key: ({ chain, contractAddress, tokenId, domain }: Partial<OfferedToken>) =>
    chain ? ['mintWithZintsOffering', chain, contractAddress, tokenId, domain] : ['mintWithZintsOffering'],
  fetch: async ({ apiClient }, token: OfferedToken) =>
    requireResult('getMintWithZintsOffering', await apiClient.getMintWithZintsOffering(token), 'status')
      .result,
  // Every opening asks again, since a mint may be under way.
  options: { staleTime: 0 },
});

const { use: useOfferingQuery } = offering;
export const useMintWithZintsOffering = (token: OfferedToken) =>
  usePolling(useOfferingQuery(token), offeringInterval);

type Workflow = InputOf<'getMintStatus'>;

const status = recordFamily({
  key: ({ mintWorkflowId }: Partial<Workflow>) => compactQueryKey(['mintStatus', mintWorkflowId]),
  fetch: async ({ apiClient }, workflow: Workflow) =>
    requireResult('getMintStatus', await apiClient.getMintStatus(workflow)).result,
  options: { staleTime: 0 },
});

const { useNonSuspense: useStatusQuery } = status;
/** Never throws: the mint is paid for, and a failed read says nothing about its outcome. */
export const useMintStatus = (workflow: Workflow) => usePolling(useStatusQuery(workflow), statusInterval);

/** @public */
export const generalized = recordFamily({
  key: ({ chain, contractAddress, tokenId }: Partial<MintToken>) =>
    compactQueryKey(['generalizedInAppMintsZintsOffering', chain, contractAddress, tokenId]),
  fetch: async ({ apiClient }, token: MintToken) =>
    (await apiClient.getGeneralizedInAppMintsZintsOffering(token)).data.result,
});

type Contract = InputOf<'getInAppMintsZintsOffering'>;

/** @public */
export const inApp = recordFamily({
  key: ({ contractAddress }: Partial<Contract>) =>
    compactQueryKey(['inAppMintsZintsOffering', contractAddress]),
  fetch: async ({ apiClient }, contract: Contract) =>
    (await apiClient.getInAppMintsZintsOffering(contract)).data.result,
});

/** By token alone: choosing another wallet after a timeout must not pay again. */
const purchaseOf = ({ chain, contractAddress, tokenId = '' }: MintToken) =>
  `mint:${chain}:${contractAddress}:${tokenId}`;

const oneDay = 24 * 60 * 60 * 1000;

const runningMint = (token: MintToken) => runningPurchase<string>(purchaseOf(token), oneDay);

/** The workflow of a mint whose end hasn't been shown yet. The offering names it only while it runs. */
export const findStartedMint = (token: MintToken) => runningMint(token).find();

/** Until its end has been shown, the mint is followed instead of paid for again. Without an id, the next one is new. */
export const noteStartedMint = (token: MintToken, workflowId: string | undefined) => {
  const running = runningMint(token);
  if (!workflowId) running.forget();
  else if (running.find() !== workflowId) running.note(workflowId);
  // The response may have been lost, and only the offering have named the workflow.
  settlePurchase(purchaseOf(token));
};

export const useMint = defineWrite({
  call: async (
    { apiClient },
    { token, ...order }: { token: MintToken; zintsOfferingToken: string; mintTo: string },
  ) => {
    // The response may have come after the sheet was closed and opened again.
    const startedId = findStartedMint(token);
    if (startedId) return startedId;
    const { mintWorkflowId } = await withIdempotencyKey(
      purchaseOf(token),
      async mintWorkflowIdempotencyKey =>
        requireResult(
          'mint',
          await apiClient.mint({ ...order, mintWorkflowIdempotencyKey }),
          'mintWorkflowId',
        ).result,
    );
    noteStartedMint(token, mintWorkflowId);
    return mintWorkflowId;
  },
  invalidates: () => [buildZintTransactionsKey(), offering.buildKey()],
  // The price may have changed, the mint have ended, or only the response have been lost.
  refetchesAfterFailure: true,
});
