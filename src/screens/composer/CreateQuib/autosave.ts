import type { QuibComposerIntent } from '@/routing/routes';
import { autosaveLocalDrafts, getLocalDrafts, type LocalQuibstormDraft, setLocalDrafts } from '../localDraft';
import { hasContent, restoreAutosave, toLocalDraft } from './thread';
import type { ThreadStore } from './threadStore';

/**
 * Restores the latest autosaved thread that fits, then saves every change. The other threads wait for another composer,
 * and are kept.
 */
export const startAutosave = (store: ThreadStore, intent: QuibComposerIntent | undefined) => {
  let isStopped = false;
  let saved = JSON.stringify(toLocalDraft(store.get()));
  /** Known once the storage has been read. */
  let others: LocalQuibstormDraft[] | undefined;

  const save = () => {
    if (isStopped || !others) return;
    const copy = toLocalDraft(store.get());
    const text = JSON.stringify(copy);
    if (text === saved) return;
    saved = text;
    autosaveLocalDrafts(hasContent(store.get()) ? [copy, ...others] : others);
  };

  void getLocalDrafts().then(copies => {
    const opened = store.get();
    const fitting = copies.find(copy => restoreAutosave(opened, intent, copy) !== opened);
    others = copies.filter(copy => copy !== fitting);
    if (isStopped) return;
    if (fitting) store.update(thread => restoreAutosave(thread, intent, fitting));
    save();
  });

  const unsubscribe = store.subscribe(save);
  return {
    /** Saves the thread even if it is as it was opened, such as a quote without a text. */
    saveNow: () => {
      saved = '';
      save();
    },
    stop: () => {
      isStopped = true;
      unsubscribe();
    },
    clear: () => {
      if (others) void setLocalDrafts(others);
    },
  };
};
