import { createContext } from 'react';

/** Lets one prompt be up at a time. Those it refuses are asked again as soon as it is free. */
export const createPromptGuard = () => {
  let holder: (() => void) | undefined;
  const refused = new Set<() => void>();
  return {
    /** `ask` stands for the prompt, and is called when it may try again. */
    take: (ask: () => void) => {
      if (holder && holder !== ask) {
        refused.add(ask);
        return false;
      }
      holder = ask;
      return true;
    },
    release: (ask: () => void) => {
      refused.delete(ask);
      if (holder !== ask) return;
      holder = undefined;
      const waiting = [...refused];
      refused.clear();
      for (const askAgain of waiting) askAgain();
    },
  };
};

export type PromptGuard = ReturnType<typeof createPromptGuard>;

/** Each screen has its own; the prompts outside screens share this one. */
export const PromptGuardContext = createContext(createPromptGuard());
