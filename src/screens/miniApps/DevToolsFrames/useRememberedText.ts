import { useState } from 'react';
import { storage } from '@/storage/syncStorage';

/** A field's text. It starts as the given one, or else as the one last stored. */
export const useRememberedText = (key: string, given: string | undefined) => {
  const [text, setText] = useState(() => given ?? storage.getString(key) ?? '');
  return {
    text,
    setText,
    setTrimmed: (typed: string) => setText(typed.trim()),
    store: () => storage.set(key, text),
    reset: () => {
      setText('');
      storage.delete(key);
    },
  };
};
