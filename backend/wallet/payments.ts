/*
 * Supports payments between people: finding whom to pay, remembering recent recipients and telling
 * a payee that money has arrived. Recipients are kept as bare targets, a zun or an address, and
 * become full records only when a list is answered. A payment is announced on the evidence of the
 * mined transaction, not on the word of the request that reported it.
 */
import { isAddress, isHash } from 'viem';
import type { ApiWalletSendTarget, SendMetadata } from '@/api/records/Wallet';
import { uniqueBy } from '@/utilities/uniqueBy';
import type { ViewerContext } from '../core/backend';
import { done, type Handlers, HttpError, pageOf } from '../core/handler';
import { definePersonState } from '../core/state';
import { findPeople } from '../explore/search';
import { notify } from '../notifications/notify';
import { userRecord } from '../users/records';
import { type Person, personOf } from '../users/state';
import { usdc } from './assets';
import type { MinedTransaction } from './chains/chain';
import { lower } from './chains/contracts';
import { chainOf } from './chains/network';
import { tokenTransfers } from './movements';
import { primaryAddressOf, requireAddress, verifiedAddressesOf, walletAddressOf } from './wallets';

type Target = SendMetadata['target'];

const maxRecents = 10;
/** In hex digits: "0x", the selector and two arguments. */
const transferDataLength = 2 + 8 + 2 * 64;

/** Newest first. */
const recipientsOf = definePersonState<Target[]>(() => []);

const targetRecord = ({ state, viewer }: ViewerContext, target: Target): ApiWalletSendTarget => {
  if (target.type === 'address') return target;
  const person = personOf(state, target.zun);
  // The primary address is looked up at the time of the answer, so an old recipient shows the
  // address that person uses now.
  return { type: 'user', user: userRecord(state, person, viewer), address: primaryAddressOf(state, person) };
};

const requireHash = (hash: string) => {
  if (!isHash(hash)) throw new HttpError(400, 'invalid_transaction_hash');
  // isHash accepts digits of either case, so lowering gives each transaction a single spelling.
  return lower(hash);
};

/** Only for dollars that reached the payee, in a transfer whose data ends in the payer's zun. */
const notifyOfPayment = (context: ViewerContext, payee: Person, mined: MinedTransaction) => {
  const { state, viewer } = context;
  // A reverted transaction has no logs, so it finds no transfer here and no one is notified.
  const transfer = tokenTransfers(mined).find(
    ({ address, args }) => address === usdc.address && lower(args.to) === primaryAddressOf(state, payee),
  );
  // Plain transfer data is 138 characters long, and what follows is read as a hex number: an extra
  // "2a" means zun 42. With nothing appended, parseInt gives NaN, which equals no zun, so the
  // payment goes unannounced.
  if (!transfer || Number.parseInt(mined.data?.slice(transferDataLength) ?? '', 16) !== viewer.zun) return;
  // The amount is in the token's smallest units: 18.5 dollars are "18500000".
  const payment = { amount: String(transfer.args.value), transactionHash: mined.hash };
  notify(context, payee, {
    type: 'payment-received',
    groupKey: mined.hash,
    id: mined.hash,
    actor: viewer,
    content: { payment },
  });
};

export const paymentHandlers: Handlers = {
  getPrimaryAddress: ({ input, state }) => ({
    result: { address: primaryAddressOf(state, personOf(state, input.zun)) },
  }),

  searchWalletSendTargets: context => {
    const { input, viewer, state } = context;
    const query = input.query.trim();
    // viem also verifies the checksum of a mixed-case address, so one with a typo is searched for
    // as a name instead. An empty query finds nobody.
    const targets: Target[] = isAddress(query)
      ? [{ type: 'address', address: query }]
      : (query ? findPeople(state, viewer, query) : []).map(zun => ({ type: 'user', zun }));
    const { page, next } = pageOf(targets, input);
    return { result: { targets: page.map(target => targetRecord(context, target)) }, next };
  },

  walletSendSuggestions: context => {
    const { viewer, state } = context;
    const own = walletAddressOf(state, viewer);
    const verified = verifiedAddressesOf(state, viewer).filter(address => address !== own);
    // Repeats are removed here, not when a payment is recorded, and before the list is cut. Twelve
    // payments to one person therefore take up one of the ten places.
    const recents = uniqueBy(recipientsOf(state, viewer), target =>
      target.type === 'user' ? target.zun : target.address,
    );
    return {
      result: {
        suggestions: {
          verifiedAddresses: verified.map(address => ({ address })),
          recents: recents.slice(0, maxRecents).map(target => targetRecord(context, target)),
        },
      },
    };
  },

  recordWalletTransaction: ({ input: { ethAddress, ethTxHash, metadata }, viewer, state }) => {
    requireHash(ethTxHash);
    if (requireAddress(ethAddress) !== walletAddressOf(state, viewer))
      throw new HttpError(403, 'not_your_wallet');
    // Other kinds of transaction are acknowledged but leave no trace, though their hash and wallet
    // have been checked by now.
    if (metadata?.type !== 'send') return done;
    const { target } = metadata;
    // Builds a new target with only the needed fields, so nothing else from the request is stored.
    recipientsOf(state, viewer).unshift(
      target.type === 'user'
        ? { type: 'user', zun: personOf(state, target.zun).zun }
        : { type: 'address', address: requireAddress(target.address) },
    );
    return done;
  },

  completePeerToPeerPayment: async context => {
    const { input, viewer, state } = context;
    const hash = requireHash(input.transactionHash);
    const payee = personOf(state, input.targetZun);
    recipientsOf(state, viewer).unshift({ type: 'user', zun: payee.zun });
    // The callback is only registered here, and the request is answered without waiting for the
    // block.
    (await chainOf(context, usdc.chainId)).whenMined(hash, mined => notifyOfPayment(context, payee, mined));
    return done;
  },
};
