/*
 * Keeps one thread in a closure and swaps it for the result of an edit function, so overlapping
 * edits build on the latest value.
 */
import type { QuibComposerEmbeds } from './embeds';
import { type Thread, updateEmbeds } from './thread';

export type ThreadStore = ReturnType<typeof createThreadStore>;

/** Outside React, so that a keystroke re-renders only the components that selected what it changed. */
export const createThreadStore = (initial: Thread) => {
  let thread = initial;
  const listeners = new Set<() => void>();

  const update = (edit: (current: Thread) => Thread) => {
    const edited = edit(thread);
    // Returning the same object means no change, so an edit has to build a new thread: one mutated
    // in place would notify no listener.
    if (edited === thread) return;
    thread = edited;
    for (const listener of listeners) listener();
  };

  return {
    get: () => thread,
    update,
    updateEmbeds: (key: number, edit: (embeds: QuibComposerEmbeds) => QuibComposerEmbeds) =>
      update(current => updateEmbeds(current, key, edit)),
    subscribe: (listener: () => void) => {
      listeners.add(listener);
      return () => {
        listeners.delete(listener);
      };
    },
  };
};
