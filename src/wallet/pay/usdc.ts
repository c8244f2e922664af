/*
 * Describes the token that payments use, reads a holder's balance of it and builds the transfer
 * that the payer's wallet sends. The same token address serves the balance query and the transfer.
 */
import { useQuery } from '@tanstack/react-query';
import type { Address, Hex } from 'viem';
import { registerQueryDefaults } from '@/api/cache/queryDefaults';
import { useEthereumRpc } from '@/wallet/rpc/EthereumRpc';

export const paidToken = {
  chainId: 8453,
  symbol: 'USDC',
  address: '0x833589fcd6edb6e08f4c7c32d4f71b54bda02913',
  decimals: 6,
} as const;

const abi = [
  {
    type: 'function',
    name: 'balanceOf',
    stateMutability: 'view',
    inputs: [{ type: 'address' }],
    outputs: [{ type: 'uint256' }],
  },
] as const;

const contract = { address: paidToken.address, abi };

// With 'always', a balance is read again on each mount, even if the cached one still counts as
// fresh.
registerQueryDefaults(['readContract'], { refetchOnMount: 'always', persist: 'never' });

/** Undefined until it is known. */
export const useUsdcBalance = (holder: Address) => {
  const { getBaseReader } = useEthereumRpc();
  return useQuery({
    queryKey: ['readContract', paidToken.address, 'balanceOf', holder],
    // The reader is awaited inside the query, so failing to get one is a failed query and the
    // balance stays undefined.
    queryFn: async () =>
      (await getBaseReader()).readContract({ ...contract, functionName: 'balanceOf', args: [holder] }),
  }).data;
};

/** A zun as big-endian bytes. At the end of a transfer's data it tells the backend who paid. */
export const zunSuffix = (zun: number): Hex => {
  // Hex needs two digits per byte: 1234 is '4d2', which is padded to '04d2'.
  const digits = zun.toString(16);
  return `0x${digits.length % 2 ? '0' : ''}${digits}`;
};

type Transfer = { recipient: string; units: bigint; payerZun: number };

export const usdcTransfer = async ({ recipient, units, payerZun }: Transfer) => {
  const { transferData } = await import('@/wallet/transactions/buildSend');
  // The suffix loses its '0x', as it continues data that already has one: payer 255 adds just
  // 'ff'.
  const data: Hex = `${transferData(recipient, units)}${zunSuffix(payerZun).slice(2)}`;
  return { to: paidToken.address, data };
};
