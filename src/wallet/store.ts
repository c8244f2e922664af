/*
 * Keeps state and events outside React and lets components follow them. `update` swaps in a new
 * object and then calls the listeners, while `useStore` passes `subscribe` and `get` to React,
 * which compares successive states by identity. The emitter holds separate listeners for each
 * event name and shares nothing with a store.
 */
import { useSyncExternalStore } from 'react';
import { trackError } from '@/errors/trackError';
import type { ProviderListener } from './adapter';

export type Store<State> = { get: () => State; subscribe: (listener: () => void) => () => void };

/** State that lives outside React, because wallet operations outlast renders. */
export const createStore = <State extends object>(initial: State) => {
  let state = initial;
  const listeners = new Set<() => void>();
  return {
    get: () => state,
    subscribe: (listener: () => void) => {
      listeners.add(listener);
      return () => {
        listeners.delete(listener);
      };
    },
    update: (changes: Partial<State>) => {
      // Without a real change the object stays the same and no listener runs. An array or object
      // with equal contents but a new identity still counts as a change.
      if (Object.entries(changes).every(([key, value]) => state[key as keyof State] === value)) return;
      state = { ...state, ...changes };
      for (const listener of listeners) listener();
    },
  };
};

export const useStore = <State>({ subscribe, get }: Store<State>) => useSyncExternalStore(subscribe, get);

export const providerEvents = ['connect', 'disconnect', 'accountsChanged', 'chainChanged'] as const;

/** The event half of an EIP-1193 provider. */
export const createEmitter = () => {
  const listeners = new Map<string, Set<ProviderListener>>();
  return {
    on: (event: string, listener: ProviderListener) => {
      listeners.set(event, (listeners.get(event) ?? new Set()).add(listener));
    },
    removeListener: (event: string, listener: ProviderListener) => {
      listeners.get(event)?.delete(listener);
    },
    emit: (event: string, payload?: unknown) => {
      for (const listener of listeners.get(event) ?? []) {
        // A listener that throws neither keeps later ones from the event nor fails the caller of
        // `emit`.
        try {
          listener(payload);
        } catch (error) {
          trackError(error);
        }
      }
    },
  };
};
