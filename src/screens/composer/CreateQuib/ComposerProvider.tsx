/*
 * Creates one composer per mounted provider and shares it through context. The composer is a plain
 * object around a thread store, with media uploads, delayed link matching and autosave attached,
 * so typing changes the store without rendering the provider. An effect starts it and stops it on
 * unmount, and a second one applies intents that arrive later. Components read the thread with
 * `useThreadValue` and change it through `useComposer`.
 */
import { createContext, type PropsWithChildren, use, useEffect, useState, useSyncExternalStore } from 'react';
import { Keyboard } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { askToConfirm } from '@/platform/askToConfirm';
import type { QuibComposerIntent } from '@/routing/routes';
import { useComposerOptimisticImages } from '@/state/ComposerOptimisticImages';
import { debounce } from '@/utilities/debounce';
import { useOnMount } from '@/utilities/hooks';
import { sleep } from '@/utilities/scheduling';
import { startAutosave } from './autosave';
import { createMediaUploads } from './mediaUploads';
import {
  applyIntent,
  blankThread,
  hasOnlyChannel,
  hasUnsavedText,
  matchLinks,
  type Thread,
  updateQuib,
} from './thread';
import { createThreadStore } from './threadStore';

const linkMatchingDelay = 1250;
const keyboardDismissDelay = 50;
/** The list of drafts is still closing, and would take an alert along. */
const questionDelay = 500;

const replacement = {
  title: 'Open draft',
  message: 'Opening this draft will cause your content to be lost.\n\nAre you sure you want to open it?',
  confirm: 'Open',
  isDestructive: true,
};

/**
 * Nothing here has side effects outside the object until `start` is called, so it can run during a
 * render. The first intent goes straight into the initial thread and is remembered as applied.
 */
const createComposer = (zun: number, firstIntent: QuibComposerIntent | undefined) => {
  const store = createThreadStore(firstIntent ? applyIntent(blankThread, firstIntent) : blankThread);
  const media = createMediaUploads(store);
  const linkMatching = debounce(() => store.update(matchLinks), linkMatchingDelay);
  let appliedIntent = firstIntent;
  let stop = () => {};
  let autosave: ReturnType<typeof startAutosave> | undefined;

  return {
    store,
    media,
    start: () => {
      autosave = startAutosave(zun, store, firstIntent);
      const unsubscribe = store.subscribe(media.cancelOrphanedVideo);
      // Also returned as the effect's cleanup. After `discard` it runs a second time on unmount,
      // so each of its steps must tolerate being repeated.
      stop = () => {
        autosave?.stop();
        unsubscribe();
        linkMatching.cancel();
        media.cancelActiveVideoUpload();
      };
      return stop;
    },
    /** Ends the composer for good: its thread won't be offered again. */
    discard: () => {
      // Autosave is stopped before its stored draft is cleared, so that it isn't still running
      // when the draft goes.
      stop();
      autosave?.clear();
    },
    followIntent: async (intent: QuibComposerIntent) => {
      // Compared by identity. The effect passes the first intent again on mount, and without this
      // check it would be applied twice.
      if (intent === appliedIntent) return;
      // Only an intent that brings draft quibs asks first, and only if there is unsaved text to
      // lose. If the user declines, both the thread and `appliedIntent` stay as they were.
      if (intent.draftQuibs && hasUnsavedText(store.get(), appliedIntent)) {
        await sleep(questionDelay);
        if (!(await askToConfirm(replacement))) return;
      }
      store.update(thread => applyIntent(thread, intent));
      appliedIntent = intent;
    },
    updateText: (key: number, text: string) => {
      store.update(thread => updateQuib(thread, key, { text }));
      linkMatching.call();
    },
    /** The thread as it is published or stored, with the links that were typed last. */
    settle: () => {
      // The pending run is dropped because matching happens right here instead. It must come
      // before `saveNow`, or the saved draft would lack the links found last. Before `start` there
      // is no autosave, and the thread is returned unsaved.
      linkMatching.cancel();
      store.update(matchLinks);
      autosave?.saveNow();
      return store.get();
    },
  };
};

const ComposerContext = createContext<ReturnType<typeof createComposer> | undefined>(undefined);

export const ComposerProvider = ({
  intent,
  children,
}: PropsWithChildren<{ intent?: QuibComposerIntent }>) => {
  const { zun } = useCurrentUser_UNSAFE();
  // The initialiser runs once, so a new `intent` doesn't replace the composer or the text in it;
  // it goes through `followIntent` below.
  const [composer] = useState(() => createComposer(zun, intent));
  const { clearOptimisticImages } = useComposerOptimisticImages();
  useOnMount(clearOptimisticImages);
  // Declared before the intent effect, and effects run in order, so autosave and the video check
  // are already in place when a later intent changes the thread.
  useEffect(() => composer.start(), [composer]);

  useEffect(() => {
    if (!intent) return;
    void composer.followIntent(intent);
    if (!hasOnlyChannel(intent)) return;
    // An intent that sets only a channel leaves the keyboard down. The cleanup cancels the timer
    // if the intent changes or the composer closes within the 50 ms.
    const timer = setTimeout(() => Keyboard.dismiss(), keyboardDismissDelay);
    return () => clearTimeout(timer);
  }, [composer, intent]);

  return <ComposerContext value={composer}>{children}</ComposerContext>;
};

/** The composer's operations. Never causes a render. */
export const useComposer = () => {
  const composer = use(ComposerContext);
  if (!composer) throw new Error('useComposer needs a ComposerProvider');
  return composer;
};

/** The operations that attach and remove a quib's embeds. Never causes a render. */
export const useQuibComposerEmbeds = () => useComposer().media;

/** A value of the thread. `select` must return a primitive or an object that the thread holds. */
export const useThreadValue = <Value,>(select: (thread: Thread) => Value) => {
  const { store } = useComposer();
  // React compares successive snapshots with `Object.is`. A `select` that builds a new array or
  // object on each call would look changed every time and render without end.
  return useSyncExternalStore(store.subscribe, () => select(store.get()));
};
