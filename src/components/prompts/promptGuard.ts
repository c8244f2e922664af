import { createContext } from 'react';
import { createStore } from '@/utilities/store';

/** Allows one open prompt at a time. Blocked prompts are retried when it is released. */
export const createPromptGuard = () => {
  const state = createStore<{ holder?: () => void }>({});
  const refused = new Set<() => void>();

  return {
    isTaken: () => state.get().holder !== undefined,
    subscribe: state.subscribe,
    /** `ask` identifies the prompt, and is called when it may retry. */
    take: (ask: () => void) => {
      const { holder } = state.get();
      if (holder && holder !== ask) {
        refused.add(ask);
        return false;
      }
      state.set({ holder: ask });
      return true;
    },
    release: (ask: () => void) => {
      refused.delete(ask);
      if (state.get().holder !== ask) return;
      state.set({});
      const waiting = [...refused];
      refused.clear();
      for (const askAgain of waiting) askAgain();
    },
  };
};

export type PromptGuard = ReturnType<typeof createPromptGuard>;

/** The guard for app-wide prompts. */
export const globalPromptGuard = createPromptGuard();

/** Each screen has its own. */
export const PromptGuardContext = createContext(globalPromptGuard);
