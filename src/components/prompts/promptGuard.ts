import { createContext } from 'react';

/** Lets one prompt be up at a time. Those it refuses are asked again as soon as it is free. */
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
    /** `ask` stands for the prompt, and is called when it may try again. */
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

/** Of the prompts that stand over all screens. */
export const globalPromptGuard = createPromptGuard();

/** Each screen has its own. */
export const PromptGuardContext = createContext(globalPromptGuard);
