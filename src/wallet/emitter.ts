/*
 * Keeps a set of listeners for each event name and calls them in the order they were added.
 */
import { trackError } from '@/errors/trackError';
import type { ProviderListener } from './adapter';

export const providerEvents = ['connect', 'disconnect', 'accountsChanged', 'chainChanged'] as const;

/** The event half of an EIP-1193 provider. */
export const createEmitter = () => {
  const listeners = new Map<string, Set<ProviderListener>>();
  return {
    on: (event: string, listener: ProviderListener) => {
      // A set holds a listener once, however often it is added, so a single removal is enough.
      listeners.set(event, (listeners.get(event) ?? new Set()).add(listener));
    },
    removeListener: (event: string, listener: ProviderListener) => {
      listeners.get(event)?.delete(listener);
    },
    emit: (event: string, payload?: unknown) => {
      for (const listener of listeners.get(event) ?? []) {
        // One listener that throws must not keep the event from the rest.
        try {
          listener(payload);
        } catch (error) {
          trackError(error);
        }
      }
    },
  };
};
