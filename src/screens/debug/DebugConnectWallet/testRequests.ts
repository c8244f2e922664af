/*
 * Fixed requests for the wallet debug screen: one transaction to send and one typed message to
 * sign. WalletInformation signs the message with chain ID 1, which has to agree with the `chainId`
 * in its domain.
 */
import { webOrigin } from '@/settings';
import type { TypedData, WalletTransaction } from '@/wallet/adapter';
import { burnAddress } from '../walletParts';

/**
 * The data is empty, so this is a plain transfer. The amount is a decimal string in wei, about
 * 0.0000000000011 ether, and confirming the request really spends it.
 */
export const testTransaction: WalletTransaction = {
  toAddress: burnAddress,
  data: '0x',
  weiValue: '1111111',
  chainId: '8453',
  actionSource: { url: `${webOrigin}/~/settings/debug-connect-wallet` },
};

/** The example message of EIP-712. */
export const testTypedData: TypedData = {
  domain: {
    name: 'Ether Mail',
    version: '1',
    chainId: 1,
    verifyingContract: '0xCcCCccccCCCCcCCCCCCcCcCccCcCCCcCcccccccC',
  },
  types: {
    EIP712Domain: [
      { name: 'name', type: 'string' },
      { name: 'version', type: 'string' },
      { name: 'chainId', type: 'uint256' },
      { name: 'verifyingContract', type: 'address' },
    ],
    Person: [
      { name: 'name', type: 'string' },
      { name: 'wallet', type: 'address' },
    ],
    Mail: [
      { name: 'from', type: 'Person' },
      { name: 'to', type: 'Person' },
      { name: 'contents', type: 'string' },
    ],
  },
  primaryType: 'Mail',
  message: {
    from: { name: 'Cow', wallet: '0xCD2a3d9F938E13CD947Ec05AbC7FE734Df8DD826' },
    to: { name: 'Bob', wallet: '0xbBbBBBBbbBBBbbbBbbBbbbbBBbBbbbbBbBbbBBbB' },
    contents: 'Hello, Bob!',
  },
};
