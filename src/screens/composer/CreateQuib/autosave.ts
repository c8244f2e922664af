import type { QuibComposerIntent } from '@/routing/routes';
import { autosaveLocalDraft, getLocalDraft, setLocalDraft } from '../localDraft';
import { hasContent, restoreAutosave, toLocalDraft } from './thread';
import type { ThreadStore } from './threadStore';

/**
 * Restores the autosaved thread if it fits, then saves every change. Until the first change, the stored copy belongs
 * to another composer, and is neither overwritten nor cleared.
 */
export const startAutosave = (store: ThreadStore, intent: QuibComposerIntent | undefined) => {
  let phase: 'reading' | 'saving' | 'stopped' = 'reading';
  let saved = JSON.stringify(toLocalDraft(store.get()));
  let isOwnCopy = false;

  const save = () => {
    if (phase !== 'saving' || (!isOwnCopy && !hasContent(store.get()))) return;
    const copy = toLocalDraft(store.get());
    const text = JSON.stringify(copy);
    if (text === saved) return;
    saved = text;
    isOwnCopy = true;
    autosaveLocalDraft(copy);
  };

  void getLocalDraft().then(copy => {
    if (phase === 'stopped') return;
    phase = 'saving';
    if (copy) store.update(thread => restoreAutosave(thread, intent, copy));
    save();
  });

  const unsubscribe = store.subscribe(save);
  return {
    stop: () => {
      phase = 'stopped';
      unsubscribe();
    },
    clear: () => {
      if (isOwnCopy) void setLocalDraft(undefined);
    },
  };
};
