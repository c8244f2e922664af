/*
 * Ties a prompt session to a component: renders feed it the current test, and its changes come
 * back as React state.
 */
import { useEffect, useState } from 'react';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { useLatest } from '@/utilities/hooks';
import type { PromptGuard } from './promptGuard';
import { createPromptSession, type PromptState, type PromptTest } from './promptSession';

type PromptSessionProps = {
  storageKey: string;
  shouldPresent: PromptTest;
  guard?: PromptGuard;
  onCloseCallback?: () => void;
};

export const usePromptSession = ({
  storageKey,
  shouldPresent,
  guard,
  onCloseCallback,
}: PromptSessionProps) => {
  const { getActiveGlobalPromptKey } = useGlobalPrompts();
  const [state, setState] = useState<PromptState>({ isPresented: false, isClosing: false });
  // Created once, so later changes of `storageKey` or `guard` have no effect.
  const [session] = useState(() =>
    createPromptSession({
      storageKey,
      guard,
      getActivePromptKey: getActiveGlobalPromptKey,
      onChange: setState,
    }),
  );
  const latestCallback = useLatest(onCloseCallback);

  useEffect(() => session.setTest(shouldPresent), [session, shouldPresent]);
  // Returns `end` as the cleanup, so a read still pending at unmount presents nothing.
  useEffect(() => session.end, [session]);

  return { ...state, onClosed: () => session.onClosed(latestCallback.current) };
};
