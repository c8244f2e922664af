/*
 * Lists a person's keys and removes them on a custody signature, with or without a charge in
 * zints. Both ways of removing run `checkRemoval` and then `remove`, which starts a transaction
 * and returns its id for `getKeyTransaction`. On a signer, `removalId` marks a removal under way
 * and `deletedAt` one that is done.
 */
import { randomUUID } from 'node:crypto';
import type { Removal } from '@/api/operations/connectedApps';
import type { KeyTransactionRecord, SignerRecord } from '@/api/records/ConnectedApps';
import type { Context } from '../core/backend';
import { done, found, type Handlers, HttpError, pageOf } from '../core/handler';
import type { Account } from '../signIn/state';
import { userRecord } from '../users/records';
import type { Person } from '../users/state';
import { once, spend } from '../zints/ledger';
import { checkOfferingToken, zintPrices } from '../zints/offerings';
import {
  broadcast,
  checkConsent,
  digestOf,
  keyTransactionsOf,
  type Signer,
  signersOf,
  wouldRevert,
} from './state';

type Caller = Context & { account: Account; viewer: Person };

/**
 * Drops the internal fields: `app` is a whole `Person`, which `getSigner` returns as a user record
 * of its own.
 */
const signerRecord = ({ app: _app, removalId: _removalId, ...record }: Signer): SignerRecord => record;

const signerOf = ({ state, viewer }: Caller, publicKey: string) =>
  found(
    signersOf(state, viewer).find(signer => signer.publicKey === publicKey),
    'key',
  );

const checkRemoval = async (caller: Caller, { publicKey, ...consent }: Removal) => {
  const signer = signerOf(caller, publicKey);
  await checkConsent(caller.account, { action: 'remove', person: caller.viewer, publicKey }, consent);
  if (signer.isBrimlarkSigner) throw new HttpError(400, 'key_not_removable');
  // A removal that is still under way passes, so that `remove` can answer with its id.
  if (signer.deletedAt) throw wouldRevert('InvalidState');
  return signer;
};

/** A repeated request gets the removal that is under way, and isn't charged. */
const remove = (caller: Caller, signer: Signer, charge?: () => void) => {
  // No `await` stands between this test and setting `removalId`, so two removals of one key can't
  // both start and charge.
  if (!signer.removalId) {
    // Charged before anything is recorded: if it throws, `removalId` stays unset and the removal
    // can be tried again.
    charge?.();
    const transaction: KeyTransactionRecord = { key: signer.publicKey };
    signer.removalId = randomUUID();
    keyTransactionsOf(caller.state, caller.viewer).set(signer.removalId, transaction);
    // On failure `deletedAt` stays undefined and `removalId` is cleared, so the key remains and a
    // new attempt gets a new transaction. The old one keeps its `failedAt`.
    broadcast(caller, hasSucceeded => {
      signer.removalId = undefined;
      transaction[hasSucceeded ? 'completedAt' : 'failedAt'] = Date.now();
      signer.deletedAt = transaction.completedAt;
    });
  }
  // Read after `broadcast`, so the callback must not run before `broadcast` returns: it would have
  // cleared the id.
  return { result: { keyTransactionId: signer.removalId } };
};

export const signerHandlers: Handlers = {
  getSigners: ({ input, state, viewer }) => {
    const { page, next } = pageOf(signersOf(state, viewer), input);
    return { result: { signers: page.map(signerRecord) }, next };
  },

  getSigner: context => {
    const signer = signerOf(context, context.input.publicKey);
    const signerUser = signer.app && userRecord(context.state, signer.app, context.viewer);
    return { result: { signer: signerRecord(signer), signerUser } };
  },

  // The hash is bound to the viewer, the key and the deadline, so the removal must send the same
  // deadline along with the signature.
  getSignerRemoveHash: context => {
    const { publicKey } = signerOf(context, context.input.publicKey);
    const hash = digestOf({ action: 'remove', person: context.viewer, publicKey }, context.input.deadline);
    return { result: { hash } };
  },

  // Makes the checks of a real removal without starting one.
  simulateRemoveSignedKeyRequest: async context => {
    await checkRemoval(context, context.input);
    return done;
  },

  /** Needs no payment: a device without a store must be able to revoke a key too. */
  removeSigner: async context => remove(context, await checkRemoval(context, context.input)),

  // Two guards against paying twice: `once` answers a repeat with the same idempotency key, and
  // `remove` skips the charge for a request with a new key while the removal is under way.
  payZintsAndDisconnectApp: context =>
    once(context, context.input.zintsIdempotencyKey, async () => {
      const signer = await checkRemoval(context, context.input);
      const price = zintPrices['remove-onchain-signers'];
      // Checked even when `remove` ends up charging nothing.
      checkOfferingToken(context.viewer, price, context.input.zintsOfferingToken);
      return remove(context, signer, () =>
        spend(context, context.viewer, { kind: 'disconnect-app', amount: price.amount, app: signer.app }),
      );
    }),

  // Looked up among the viewer's own transactions, so an id from another account isn't found.
  getKeyTransaction: ({ input, state, viewer }) => ({
    result: {
      keyTransaction: found(keyTransactionsOf(state, viewer).get(input.keyTransactionId), 'transaction'),
    },
  }),
};
