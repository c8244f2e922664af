import type { Address, Chain, Hex } from 'viem';
import { isAddress } from 'viem/utils';
import type { ApiWalletSendTarget, SendMetadata, WalletPosition } from '@/api/records/Wallet';
import { apiChainToEvmChain, findChainByKey, WALLET_CHAINS } from '@/wallet/chains';
import type { Fees } from '@/wallet/fees/estimateGas';
import { isNative } from '@/wallet/positions';

export type SendTarget = ApiWalletSendTarget & { address: Address };

/** The wallet fills in the nonce. */
export type TxData = {
  account: Address;
  chain: Chain;
  to: Address;
  value?: bigint;
  data?: Hex;
  metadata: SendMetadata;
};

export type PricedTxData = TxData & Fees & { gas: bigint };

/** An address in mixed case must carry a valid checksum. */
export const isPayable = (target: ApiWalletSendTarget): target is SendTarget =>
  isAddress(target.address ?? '');

/** Why a holding can't be sent, in words for its owner. */
export const whyNotSendable = (position: WalletPosition) => {
  const chainId = findChainByKey(position.chain)?.id;
  if (!WALLET_CHAINS.some(({ id }) => id === chainId)) return "Sending on this chain isn't supported";
  if (isNative(position)) return undefined;
  if (!isAddress(position.address ?? '', { strict: false })) return "This token can't be sent";
  // A guess could send a million times the amount.
  return typeof position.decimals === 'number' ? undefined : "Missing decimals: this token can't be sent";
};

const transferSelector = '0xa9059cbb';
const word = (value: bigint | Address) => BigInt(value).toString(16).padStart(64, '0');

/** The call data of a token's transfer. */
export const transferData = (to: string, quantity: bigint): Hex => {
  if (!isAddress(to)) throw new Error(`Not an address: ${to}`);
  return `${transferSelector}${word(to)}${word(quantity)}`;
};

type Send = { account: Address; target: SendTarget; position: WalletPosition; quantity: bigint };

/** Throws for a holding that `whyNotSendable` objects to. */
export const buildSend = ({ account, target, position, quantity }: Send): TxData => {
  const objection = whyNotSendable(position);
  if (objection) throw new Error(objection);
  const metadata: SendMetadata = {
    type: 'send',
    target:
      target.type === 'user'
        ? { type: 'user', zun: target.user.zun }
        : { type: 'address', address: target.address },
  };
  const common = { account, chain: apiChainToEvmChain(position.chain), metadata };
  if (isNative(position)) return { ...common, to: target.address, value: quantity };
  const data = transferData(target.address, quantity);
  return { ...common, to: position.address?.toLowerCase() as Address, data };
};
