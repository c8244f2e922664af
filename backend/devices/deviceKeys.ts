/*
 * Keeps the signed public keys of a person's inboxes, one idk and one spk under each inbox id. An
 * upload passes through `accept`, which ties each key to the caller's custody address and gives it
 * a fresh keyId; the pair is then stored, read, deleted or marked dead as a whole.
 */
import { randomUUID } from 'node:crypto';
import { isAddress, isAddressEqual, recoverMessageAddress } from 'viem';
import { deviceKeyText } from '@/api/devices/signedTexts';
import type { DirectQuibDeviceKey } from '@/api/records/DirectQuibDeviceKey';
import { done, found, type Handlers, HttpError } from '../core/handler';
import { definePersonState } from '../core/state';
import type { Address } from '../signIn/state';
import { userRecord } from '../users/records';
import { personOf } from '../users/state';

type Inbox = { idk: DirectQuibDeviceKey; spk: DirectQuibDeviceKey };

const inboxesOf = definePersonState(() => new Map<string, Inbox>());

const accept = async (key: DirectQuibDeviceKey, custodyAddress: Address) => {
  const signature = Buffer.from(key.base64Signature, 'base64');
  // A signature from which no address can be recovered becomes undefined here, so it gets the same
  // 400 as one by a different signer.
  const signer = await recoverMessageAddress({ message: deviceKeyText(key), signature }).catch(
    () => undefined,
  );
  // `isAddress` has to come first, since `isAddressEqual` throws on a malformed address.
  const isOwn = (address = '') => isAddress(address) && isAddressEqual(address, custodyAddress);
  if (!isOwn(signer) || !isOwn(key.account)) throw new HttpError(400, 'invalid_signature');
  return { ...key, keyId: randomUUID() };
};

/** The public keys of each device's encrypted inbox. */
export const deviceKeyHandlers: Handlers = {
  addDirectQuibKeysByAccount: async ({ state, account, viewer, input: { idk, spk } }) => {
    if (idk?.type !== 'idk' || spk?.type !== 'spk' || idk.inboxId !== spk.inboxId)
      throw new HttpError(400, 'invalid_keys');
    // Both keys are accepted before the map is touched, so a bad spk leaves an earlier pair in
    // place. A repeated upload for the same inbox replaces the pair, with new keyIds.
    const inbox = { idk: await accept(idk, account.address), spk: await accept(spk, account.address) };
    inboxesOf(state, viewer).set(idk.inboxId, inbox);
    return done;
  },

  getDirectQuibKeysByAccount: ({ state, viewer, input }) => {
    const person = personOf(state, input.zun);
    const inboxes = [...inboxesOf(state, person).values()];
    const keys = { idk: inboxes.map(({ idk }) => idk), spk: inboxes.map(({ spk }) => spk) };
    return { result: { keys, user: userRecord(state, person, viewer) } };
  },

  deleteDirectQuibKeysByInbox: ({ state, viewer, input }) => {
    found(inboxesOf(state, viewer).get(input.inboxId), 'inbox');
    inboxesOf(state, viewer).delete(input.inboxId);
    return done;
  },

  // An inbox is useless without either of its keys.
  markDirectQuibKeyAsDead: ({ state, viewer, input }) => {
    const inboxes = inboxesOf(state, viewer);
    const inbox = [...inboxes.values()].find(({ idk, spk }) =>
      [idk.keyId, spk.keyId].includes(String(input.keyId)),
    );
    inboxes.delete(found(inbox, 'key').idk.inboxId);
    return done;
  },
};
