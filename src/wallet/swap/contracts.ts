/** The same on every chain. */
export const permit2Address = '0x000000000022D473030F116dDEE9F6B43aC78BA3';

/**
 * Names, types and order of the fields all go into the EIP-712 hash, so a change here makes
 * `checkQuote` refuse permits and signatures fail at Permit2.
 */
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

/**
 * Arguments go by position: owner, spender for `allowance`, and spender, units for `approve`.
 */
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
