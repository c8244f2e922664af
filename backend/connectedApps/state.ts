import { keccak256, toBytes } from 'viem';
import type { Consent } from '@/api/operations/connectedApps';
import type { KeyTransactionRecord, SignedKeyRequestRecord, SignerRecord } from '@/api/records/ConnectedApps';
import type { Context } from '../core/backend';
import { HttpError } from '../core/handler';
import { definePersonState, defineState } from '../core/state';
import { checkDigestSignature } from '../signIn/custody';
import type { Account } from '../signIn/state';
import type { Person } from '../users/state';

export type Signer = SignerRecord & {
  /** The account of the app that holds the key, if it is known. */
  app?: Person;
  /** The id of the removal that is under way. */
  removalId?: string;
};

export type KeyRequest = Pick<SignedKeyRequestRecord, 'token' | 'state' | 'requestZun' | 'isSponsored'> &
  Pick<Signer, 'publicKey' | 'app' | 'isBrimlarkSigner'> & {
    /** Who approved the request. Until then, anybody with the link may. */
    owner?: Person;
  };

/** Newest first. */
export const signersOf = definePersonState<Signer[]>(() => []);

export const allKeyRequests = defineState(() => new Map<string, KeyRequest>());

export const keyTransactionsOf = definePersonState(() => new Map<string, KeyTransactionRecord>());

export const keyRegistry = defineState(
  () => ({ timers: [] as NodeJS.Timeout[], failsNext: false }),
  ({ timers }) => timers.forEach(clearTimeout),
);

/** Stands in for an onchain transaction: calls back once it is mined. */
export const broadcast = ({ state, settings }: Context, onMined: (hasSucceeded: boolean) => void) => {
  const registry = keyRegistry(state);
  registry.timers.push(setTimeout(onMined, settings.registrationTakes, !registry.failsNext));
  registry.failsNext = false;
};

export const wouldRevert = (name: string) =>
  new HttpError(400, 'transaction_would_revert', undefined, { revertError: { name } });

type KeyChange = { action: 'add' | 'remove'; person: Person; publicKey: string };

/** Covers the whole change, so that a signature is good for no other. */
export const digestOf = ({ action, person, publicKey }: KeyChange, deadline: number) =>
  keccak256(toBytes(JSON.stringify([action, person.zun, publicKey, deadline])));

/** Throws unless the account's custody key agreed to this change. */
export const checkConsent = async (
  { address }: Account,
  change: KeyChange,
  { deadline, signature }: Consent,
) => {
  await checkDigestSignature(address, digestOf(change, deadline), signature);
  if (!(deadline * 1_000 > Date.now())) throw wouldRevert('SignatureExpired');
};
