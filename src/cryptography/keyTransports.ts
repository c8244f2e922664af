/*
 * Keeps one promise of a transport for each key store name, and a set of listeners that are called
 * on a full reset. getKeyTransport fills the map, and getKeyTransportState goes through it, so
 * even asking for the state creates a transport. A reset acts on the transport and leaves it in
 * the map, while a drop makes the next call create another with a new key.
 */
import { KeyTransport } from './KeyTransport';
import type { Stores } from './stores';
import type { WithKeyStore } from './VellomireCryptographyKeyStore';

export type KeyTransportState = 'NOT_INITIALIZED' | 'AGREE_KEY' | 'INITIALIZED';

/** Promises, so that two early callers get the same transport. */
const transports = new Map<string, Promise<KeyTransport>>();
const keyStatusListeners = new Set<() => void>();

export const dropKeyTransport = ({ keyStore }: WithKeyStore) => {
  transports.delete(keyStore.name);
};

const createTransport = async ({ keyStore }: WithKeyStore) => {
  try {
    return new KeyTransport({ keyStore, ecTransportAgreementKey: await keyStore.createEphemeralKey() });
  } catch (error) {
    // A rejected promise left in the map would be handed to later callers too, so the entry goes
    // and the next call tries again.
    dropKeyTransport({ keyStore });
    throw error;
  }
};

/** The key store's one transport. The first call creates its key. */
export const getKeyTransport = ({ keyStore }: WithKeyStore) => {
  const transport = transports.get(keyStore.name) ?? createTransport({ keyStore });
  transports.set(keyStore.name, transport);
  return transport;
};

/** Forgets all agreements, without creating a transport just to reset it. */
export const resetKeyTransport = async ({ keyStore }: WithKeyStore) =>
  (await transports.get(keyStore.name))?.resetKeyTransport();

export const getKeyTransportState = async ({ keyStore }: WithKeyStore): Promise<KeyTransportState> =>
  (await getKeyTransport({ keyStore })).getTransportKey() ? 'INITIALIZED' : 'NOT_INITIALIZED';

export const addKeyStatusChangeListener = (listener: () => void) => {
  keyStatusListeners.add(listener);
  return () => {
    keyStatusListeners.delete(listener);
  };
};

export const unsafeKeyTransportReset = async ({ keyStore, dataStore }: Stores) => {
  await resetKeyTransport({ keyStore });
  for (const listener of keyStatusListeners) listener();
  await dataStore.clearConversationFetchTimes();
};
