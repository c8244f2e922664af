import type { Address } from 'viem';
import { isAddress } from 'viem/utils';
import type { ReadClient } from '@/wallet/rpc/clients';

/** The same on every chain. */
export const permit2Address = '0x000000000022D473030F116dDEE9F6B43aC78BA3';

export const permitTypes = {
  PermitTransferFrom: [
    { name: 'permitted', type: 'TokenPermissions' },
    { name: 'spender', type: 'address' },
    { name: 'nonce', type: 'uint256' },
    { name: 'deadline', type: 'uint256' },
  ],
  TokenPermissions: [
    { name: 'token', type: 'address' },
    { name: 'amount', type: 'uint256' },
  ],
} as const;

export const allowanceAbi = [
  {
    type: 'function',
    name: 'allowance',
    stateMutability: 'view',
    inputs: [{ type: 'address' }, { type: 'address' }],
    outputs: [{ type: 'uint256' }],
  },
  {
    type: 'function',
    name: 'approve',
    stateMutability: 'nonpayable',
    inputs: [{ type: 'address' }, { type: 'uint256' }],
    outputs: [{ type: 'bool' }],
  },
] as const;

/** Leaves out what a list from outside may have in their place. */
export const distinctAddresses = (texts: string[]) =>
  [...new Set(texts.map(text => text.toLowerCase()))].filter(text => isAddress(text));

export const readAllowance = (
  reader: Pick<ReadClient, 'readContract'>,
  token: Address,
  owner: Address,
  spender: Address,
) => {
  const args = [owner, spender] as const;
  return reader.readContract({ address: token, abi: allowanceAbi, functionName: 'allowance', args });
};

const balances = { type: 'uint256[]' } as const;
const limits = [
  { type: 'address[]' },
  { type: 'address' },
  { type: 'address' },
  { type: 'uint256' },
] as const;

export const rehearsalAbi = [
  {
    type: 'function',
    name: 'run',
    stateMutability: 'nonpayable',
    inputs: [
      {
        type: 'tuple[]',
        components: [
          { name: 'to', type: 'address' },
          { name: 'value', type: 'uint256' },
          { name: 'data', type: 'bytes' },
        ],
      },
      { type: 'address[]' },
    ],
    outputs: [balances, balances],
  },
  {
    type: 'function',
    name: 'limitAllowances',
    stateMutability: 'nonpayable',
    inputs: limits,
    outputs: [],
  },
] as const;
