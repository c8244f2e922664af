import { createContext } from 'react';

/** Allows one open prompt at a time. Blocked prompts are retried when it is released. */
export const createPromptGuard = () => {
  let holder: (() => void) | undefined;
  const refused = new Set<() => void>();
  const listeners = new Set<() => void>();

  const change = (next: typeof holder) => {
    holder = next;
    for (const listener of listeners) listener();
  };

  return {
    isTaken: () => holder !== undefined,
    subscribe: (listener: () => void) => {
      listeners.add(listener);
      return () => {
        listeners.delete(listener);
      };
    },
    /** `ask` identifies the prompt, and is called when it may retry. */
    take: (ask: () => void) => {
      if (holder && holder !== ask) {
        refused.add(ask);
        return false;
      }
      change(ask);
      return true;
    },
    release: (ask: () => void) => {
      refused.delete(ask);
      if (holder !== ask) return;
      change(undefined);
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
