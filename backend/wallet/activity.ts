import { type Address, zeroAddress } from 'viem';
import type { ActivityEntry, StateChange } from '@/api/records/Wallet';
import type { Handlers } from '../core/handler';
import { findAsset } from './assets';
import type { MinedTransaction } from './chains/chain';
import { chainsInUse } from './chains/network';
import { walletPageOf } from './holdings';
import {
  decodeCall,
  intendedMovementsOf,
  type Movement,
  metadataOf,
  movementsOf,
  stateChangesOf,
} from './movements';
import { requireAddress } from './wallets';

const typeOf = (account: Address, { from, to }: Movement) => {
  if (from === account) return to === zeroAddress ? 'burn' : 'send';
  return from === zeroAddress ? 'mint' : 'receive';
};

/** An approval moves nothing, but its entry names the token. */
const approvalChanges = (chainId: number, { to = zeroAddress }: MinedTransaction): StateChange[] => {
  const token = findAsset(chainId, to);
  return token ? [{ direction: 'OUT', value: 0, assetMetadata: metadataOf(token) }] : [];
};

/** The transaction as this account sees it; nothing if it isn't involved. */
const entryOf = (account: Address, chainId: number, mined: MinedTransaction): ActivityEntry[] => {
  const { hash, from, to = zeroAddress, succeeded, timestamp } = mined;
  const movements = (succeeded ? movementsOf : intendedMovementsOf)(chainId, mined).filter(movement =>
    [movement.from, movement.to].includes(account),
  );
  const [first] = movements;
  const isOwn = from === account;
  if (!isOwn && !(succeeded && first)) return [];

  const called = isOwn ? decodeCall(mined)?.functionName : undefined;
  const plainType = first ? typeOf(account, first) : 'transaction';
  return [
    {
      type: called === 'swap' || called === 'approve' ? called : plainType,
      status: succeeded ? 'confirmed' : 'failed',
      timestamp,
      stateChanges:
        called === 'approve' ? approvalChanges(chainId, mined) : stateChangesOf(account, movements),
      transaction: { chainId, txHash: hash, fromAddress: first?.from ?? from, toAddress: first?.to ?? to },
    },
  ];
};

export const activityHandlers: Handlers = {
  getWalletActivity: async context => {
    const account = requireAddress(context.input.address);
    const entries = await Promise.all(
      (await chainsInUse(context)).map(async chain =>
        (await chain.history()).flatMap(mined => entryOf(account, chain.id, mined)),
      ),
    );
    const newestFirst = entries
      .flat()
      .sort((a, b) => a.timestamp - b.timestamp)
      .reverse();
    const { page, next } = walletPageOf(newestFirst, context.input);
    return { result: { activity: page }, next };
  },
};
