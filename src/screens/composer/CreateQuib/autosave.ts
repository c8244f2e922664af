import type { QuibComposerIntent } from '@/routing/routes';
import { autosaveLocalDraft, getLocalDraft } from '../localDraft';
import { hasContent, restoreAutosave, toLocalDraft } from './thread';
import type { ThreadStore } from './threadStore';

/** Restores the autosaved thread if it fits, then saves every change. Returns a function that stops it. */
export const startAutosave = (store: ThreadStore, intent: QuibComposerIntent | undefined) => {
  let phase: 'reading' | 'saving' | 'stopped' = 'reading';
  let saved: string | undefined;

  const save = () => {
    // An untouched composer must not overwrite a copy that is waiting for another one.
    if (phase !== 'saving' || (saved === undefined && !hasContent(store.get()))) return;
    const copy = toLocalDraft(store.get());
    const text = JSON.stringify(copy);
    if (text !== saved) autosaveLocalDraft(copy);
    saved = text;
  };

  void getLocalDraft().then(copy => {
    if (phase === 'stopped') return;
    phase = 'saving';
    if (copy) store.update(thread => restoreAutosave(thread, intent, copy));
    save();
  });

  const unsubscribe = store.subscribe(save);
  return () => {
    phase = 'stopped';
    unsubscribe();
  };
};
