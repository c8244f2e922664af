/*
 * Keeps one state object in a closure and calls the subscribed listeners whenever it is replaced,
 * which is how `useStore` learns of a change. Readers get the object itself, so changes must go
 * through `set` or `update`: mutating it in place notifies nobody.
 */
import { useSyncExternalStore } from 'react';

export type Store<State> = { get: () => State; subscribe: (listener: () => void) => () => void };

/** State that lives outside React: it outlasts renders, and a change re-renders only its readers. */
export const createStore = <State extends object>(initial: State) => {
  let state = initial;
  const listeners = new Set<() => void>();
  const set = (next: State) => {
    // Assigned before the loop, since listeners read the new state through `get`.
    state = next;
    for (const listener of listeners) listener();
  };
  return {
    get: () => state,
    subscribe: (listener: () => void) => {
      listeners.add(listener);
      return () => {
        listeners.delete(listener);
      };
    },
    set,
    update: (changes: Partial<State>) => {
      // If no field would differ, the state keeps its identity and no listener runs.
      if (Object.entries(changes).every(([key, value]) => state[key as keyof State] === value)) return;
      set({ ...state, ...changes });
    },
  };
};

export const useStore = <State>({ subscribe, get }: Store<State>) => useSyncExternalStore(subscribe, get);
