import { randomUUID } from 'expo-crypto';
import type { QuibComposerIntent } from '@/routing/routes';
import {
  autosaveLocalDraft,
  claimLocalDraft,
  dropLocalDraft,
  type LocalQuibstormDraft,
  takeLocalDraft,
} from '../localDraft';
import { hasContent, restoreAutosave, toLocalDraft } from './thread';
import type { ThreadStore } from './threadStore';

/**
 * Restores the latest autosaved thread that fits, and saves every change. The other threads wait for another composer,
 * and are kept.
 */
export const startAutosave = (zun: number, store: ThreadStore, intent: QuibComposerIntent | undefined) => {
  let isStopped = false;
  let saved = JSON.stringify(toLocalDraft(store.get()));
  let id = randomUUID();
  let release = () => {};
  const stopped = new Promise<void>(resolve => {
    release = resolve;
  });
  void claimLocalDraft(id, stopped);

  const save = () => {
    if (isStopped) return;
    const copy = toLocalDraft(store.get());
    const text = JSON.stringify(copy);
    if (text === saved) return;
    saved = text;
    autosaveLocalDraft(zun, id, hasContent(store.get()) ? copy : undefined);
  };

  const restore = (copy: LocalQuibstormDraft) => restoreAutosave(store.get(), intent, copy);
  void takeLocalDraft(zun, copy => restore(copy) !== store.get(), stopped).then(copy => {
    const restored = copy && restore(copy);
    // Somebody may have begun to write meanwhile.
    if (isStopped || !restored || restored === store.get()) return;
    id = copy.id;
    store.update(() => restored);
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
      release();
    },
    clear: () => dropLocalDraft(zun, id),
  };
};
