/*
 * Lets an app ask for a key on someone's account, and lets that person approve it with a custody
 * signature. A request goes from `pending` to `approved`, then to `completed` or `failed` when the
 * broadcast reports back. The approving handlers go through `withApproval` and hand it their
 * payment step and `addKey` as a callback, so payment comes after the signature and the state have
 * been checked.
 */
import { randomBytes } from 'node:crypto';
import type { Consent } from '@/api/operations/connectedApps';
import type { SignedKeyRequestRecord } from '@/api/records/ConnectedApps';
import type { Context } from '../core/backend';
import { done, found, type Handlers, HttpError } from '../core/handler';
import { chance } from '../core/seeding';
import type { State } from '../core/state';
import { redeemPurchase } from '../purchases/state';
import type { Account } from '../signIn/state';
import { seededAdminZun } from '../users/people';
import { userRecord } from '../users/records';
import { allPeople, type Person, personOf } from '../users/state';
import { once, spend } from '../zints/ledger';
import { checkOfferingToken, zintPrices } from '../zints/offerings';
import {
  allKeyRequests,
  broadcast,
  checkConsent,
  digestOf,
  type KeyRequest,
  signersOf,
  wouldRevert,
} from './state';

type Caller = Context & { account: Account; viewer: Person };

const day = 86_400_000;

const randomHex = (bytes: number) => `0x${randomBytes(bytes).toString('hex')}`;

/**
 * Removed keys stay in the list, so they have to be left out here.
 */
const keyCountOf = (state: State, person: Person, app: Person) =>
  signersOf(state, person).filter(signer => signer.app === app && !signer.deletedAt).length;

/**
 * The hash covers the deadline, so without one there is nothing to sign and `approveMessageHash`
 * is undefined, as in the answer to a new request.
 */
const responseOf = ({ state, viewer }: Caller, request: KeyRequest, deadline?: number) => {
  const { token, requestZun, isSponsored, app, publicKey } = request;
  // A request without an app has no `signerUser` or metadata. `createdAt` is derived from the
  // app's zun: a chance of 0.5 puts it 30 + 150 = 180 days back.
  const signedKeyRequest: SignedKeyRequestRecord = {
    token,
    state: request.state,
    requestZun,
    isSponsored,
    signerUser: app && userRecord(state, app, viewer),
    signerUserMetadata: app && {
      usersCount: [...allPeople(state).values()].filter(person => keyCountOf(state, person, app)).length,
      createdAt: Date.now() - (30 + Math.floor(chance(`joined ${app.zun}`) * 300)) * day,
      viewerContext: { existingKeysCountForViewer: keyCountOf(state, viewer, app) },
    },
    approveMessageHash: deadline
      ? digestOf({ action: 'add', person: viewer, publicKey }, deadline)
      : undefined,
  };
  return { result: { signedKeyRequest } };
};

/**
 * An app is required here, although a `KeyRequest` may lack one, because `requestZun` is taken
 * from it.
 */
const create = (
  caller: Caller,
  details: Omit<KeyRequest, 'token' | 'state' | 'requestZun'> & { app: Person },
) => {
  const request: KeyRequest = {
    ...details,
    token: randomHex(12),
    state: 'pending',
    requestZun: details.app.zun,
  };
  allKeyRequests(caller.state).set(request.token, request);
  return responseOf(caller, request);
};

const requestOf = ({ state, viewer }: Caller, token: string) => {
  const request = allKeyRequests(state).get(token);
  // Until it has an owner, a request is visible to whoever knows the token; afterwards to the
  // owner and the app. Others get the same error as for an unknown token.
  const isVisible = !request?.owner || [request.owner, request.app].includes(viewer);
  return found(isVisible ? request : undefined, 'key request');
};

/** Checks the signature, then runs `then` in the same tick as the check that the request is still open. */
const withApproval = async (
  caller: Caller,
  { token, ...consent }: Consent & { token: string },
  then?: (request: KeyRequest) => void,
) => {
  const { state, account, viewer } = caller;
  const request = requestOf(caller, token);
  const { publicKey } = request;
  // The key comes from the stored request and the person is the viewer, so a signature for another
  // key or account doesn't match.
  await checkConsent(account, { action: 'add', person: viewer, publicKey }, consent);
  // Removed keys are known too, so a key can't be added to the same account twice.
  const isKnownKey = signersOf(state, viewer).some(signer => signer.publicKey === publicKey);
  // Two approvals can wait for their signature checks at the same time. Tested before the `await`,
  // both would find the request pending and both would pay.
  if (request.state !== 'pending' || isKnownKey) throw wouldRevert('InvalidState');
  // Must do its work synchronously: its result isn't awaited, so a rejected promise would go
  // unnoticed.
  then?.(request);
  return done;
};

/**
 * State and owner change at once, which stops a second approval while the broadcast runs. The
 * signer is listed if the broadcast succeeds; a request that fails doesn't go back to `pending`.
 */
const addKey = (caller: Caller, request: KeyRequest) => {
  const { state, account, viewer } = caller;
  const { publicKey, app, isBrimlarkSigner } = request;
  request.state = 'approved';
  request.owner = viewer;
  broadcast(caller, hasSucceeded => {
    request.state = hasSucceeded ? 'completed' : 'failed';
    if (!hasSucceeded) return;
    const name = app?.displayName ?? '';
    // Added at the front, as the list is kept newest first.
    signersOf(state, viewer).unshift({ publicKey, app, isBrimlarkSigner, name, timestamp: Date.now() });
    if (isBrimlarkSigner) account.state.hasDelegatedSigner = true;
  });
};

export const keyRequestHandlers: Handlers = {
  /** The caller is the app that asks. */
  createSignedKeyRequest: context => {
    const { key, isSponsored = false } = context.input;
    if (!/^0x[0-9a-f]{64}$/.test(key)) throw new HttpError(400, 'invalid_key');
    return create(context, { app: context.viewer, publicKey: key, isSponsored, isBrimlarkSigner: false });
  },

  // The admin account takes the place of the asking app, and the key is made up here: 32 random
  // bytes give the 64 hex digits of a key.
  createBrimlarkSignedKeyRequest: context =>
    create(context, {
      app: personOf(context.state, seededAdminZun),
      publicKey: randomHex(32),
      isSponsored: true,
      isBrimlarkSigner: true,
    }),

  getSignedKeyRequest: context =>
    responseOf(context, requestOf(context, context.input.token), context.input.deadline),

  // Without a callback, the checks run but nothing is paid or added.
  simulateCreateSignedKeyRequest: context => withApproval(context, context.input),

  approveSignedKeyRequest: context =>
    withApproval(context, context.input, request => {
      // Payment comes before `addKey`: an error thrown here leaves the request pending, without an
      // owner.
      const { input, state, account } = context;
      if (input.paymentMethod?.type === 'iap')
        redeemPurchase(state, { account, type: 'create-onchain-signer' });
      else if (!request.isSponsored) throw new HttpError(400, 'not_sponsored');
      addKey(context, request);
    }),

  // `once` wraps the whole approval and not just the charge. A repeat would otherwise fail on the
  // state check, since the first call has already approved the request.
  payZintsAndConnectApp: context =>
    once(context, context.input.zintsIdempotencyKey, () =>
      withApproval(context, context.input, request => {
        const price = zintPrices['create-onchain-signer'];
        // If this or `spend` throws, `addKey` isn't reached and the request stays pending.
        checkOfferingToken(context.viewer, price, context.input.zintsOfferingToken);
        spend(context, context.viewer, { kind: 'connect-app', amount: price.amount, app: request.app });
        addKey(context, request);
      }),
    ),
};
