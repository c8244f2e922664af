/*
 * Gathers the separate reads that a fee is made of and hands them to feeView, which does the sums
 * on each render. Each read has its own key and pace, so a new fee per gas doesn't need a new gas
 * estimate.
 */
import type { Address, Hex } from 'viem';
import { useWalletChainNativeAssetQuery } from '@/api/wallet/chainNativeAsset';
import { isOpStack } from '@/wallet/chains';
import { useChainRead, useNativeBalance } from '@/wallet/rpc/chainReads';
import { feeView } from './feeView';

type FeeRequest = {
  chainId: number;
  account: Address;
  to?: Address;
  data?: Hex;
  value?: bigint;
  enabled?: boolean;
};

/** The fee of a transaction and whether the account can pay it, kept fresh while the caller is mounted. */
export const useEstimateGasQuery = ({ chainId, account, to, data, value, enabled = true }: FeeRequest) => {
  const request = { account, to, data, value };
  // JSON can't hold a bigint, so the value goes in as text. A missing one becomes "undefined" and
  // stays apart from "0".
  const requestKey = [account, to, data, String(value)];
  const hasL1Fee = isOpStack(chainId);

  // Repeated, since without a price there is no fee to show.
  const price = { params: { chainId }, query: { refetchInterval: 20_000, enabled } };
  const nativeAsset = useWalletChainNativeAssetQuery(price).data;
  const feesPerGas = useChainRead(chainId, ['feesPerGas'], client => client.estimateFeesPerGas(), {
    refetchInterval: 10_000,
    enabled,
  });
  const gas = useChainRead(chainId, ['gas', ...requestKey], client => client.estimateGas(request), {
    enabled,
  });
  const balance = useNativeBalance({ chainId, address: account, enabled });
  // Hooks have to run on each render, so other chains switch this read off instead of skipping it.
  const l1Fee = useChainRead(
    chainId,
    ['l1Fee', ...requestKey],
    client => client.estimateL1Fee({ ...request, chain: client.chain }),
    { refetchInterval: 10_000, enabled: enabled && hasL1Fee },
  );

  // Left out, the layer-1 fee counts as zero. A read that never runs would keep the whole fee
  // unknown.
  return feeView({
    value,
    nativeAsset,
    feesPerGas,
    gas,
    balance: balance.data,
    l1Fee: hasL1Fee ? l1Fee : undefined,
  });
};
