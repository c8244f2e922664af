/*
 * Keeps ephemeral secrets in a map and lasting ones, base64 encoded, in a single record of the
 * secure store, along with the inboxes. Lookups try the map first and then the record. Changes to
 * the record go through its queue, so each edit starts from the result of the one before.
 */
import { base64 } from '@scure/base';
import { keyStoreStorageKey } from '@/storage/keys';
import { UnexpectedStateError } from '../errors';
import { secureRecord } from './secureRecord';

export type KeyKind = 'SymmetricKey' | 'EphemeralKey' | 'SignedPreKey' | 'IdentityKey';

/** An ephemeral secret stays in memory, so that nothing on the device can later open what it protected. */
export type Secret = { bytes: Uint8Array; isEphemeral: boolean };

/**
 * Callers rely on the order: the id is read by position, and the whole tuple is handed out as
 * JSON.
 */
export type InboxKeys = [identityKey: string, signedPreKey: string, inboxId: string];

type Stored = { secrets: Record<string, string>; inboxes: Record<string, InboxKeys> };

/**
 * With the kind in the slot, a name looked up as the wrong kind isn't found.
 */
const slotOf = (kind: KeyKind, name: string) => `${kind}:${name}`;

/** Holds the secret keys, by kind and by id or public key. */
export const createVault = () => {
  const inMemory = new Map<string, Uint8Array>();
  const stored = secureRecord<Stored>(keyStoreStorageKey, { secrets: {}, inboxes: {} });

  const find = async (kind: KeyKind, name: string): Promise<Secret | undefined> => {
    const bytes = inMemory.get(slotOf(kind, name));
    if (bytes) return { bytes, isEphemeral: true };
    const encoded = (await stored.read()).secrets[slotOf(kind, name)];
    return encoded ? { bytes: base64.decode(encoded), isEphemeral: false } : undefined;
  };

  return {
    find,
    get: async (kind: KeyKind, name: string) => {
      const secret = await find(kind, name);
      if (!secret) throw new UnexpectedStateError('no such key');
      return secret;
    },
    put: async (kind: KeyKind, name: string, { bytes, isEphemeral }: Secret) => {
      const slot = slotOf(kind, name);
      if (isEphemeral) return void inMemory.set(slot, bytes);
      // The map entry goes only after the write has succeeded, so a key that is being made lasting
      // can be found throughout and isn't lost if the write fails.
      await stored.edit(all => ({ ...all, secrets: { ...all.secrets, [slot]: base64.encode(bytes) } }));
      inMemory.delete(slot);
    },
    remove: async (kind: KeyKind, name: string) => {
      const slot = slotOf(kind, name);
      if (inMemory.delete(slot)) return;
      // Takes the slot out by destructuring and keeps the other secrets and the inboxes.
      await stored.edit(({ secrets: { [slot]: _, ...secrets }, inboxes }) => ({ secrets, inboxes }));
    },
    findInbox: async (name: string) => (await stored.read()).inboxes[name],
    putInbox: (name: string, keys: InboxKeys) =>
      stored.edit(all => ({ ...all, inboxes: { ...all.inboxes, [name]: keys } })),
    wipe: async () => {
      await stored.remove();
      inMemory.clear();
    },
  };
};

export type Vault = ReturnType<typeof createVault>;
