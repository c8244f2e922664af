/*
 * Keeps one pacing object for the component's whole life and reports focus, prompts and
 * foregrounding to it.
 */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { createPacing } from '@/miniapps/host/pacing';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { useOnForeground } from '@/utilities/hooks';

/** Starts a pause whenever the user comes back from another app, screen or prompt. */
export const usePacing = () => {
  const [pacing] = useState(createPacing);
  const isFocused = useIsFocused();
  const hasPrompt = !!useGlobalPrompts().activePromptKey;

  useOnForeground(pacing.startPause);
  useEffect(() => pacing.dropReads, [pacing]);
  // The pause is the effect's cleanup, so it starts when the prompt closes or focus returns, not
  // when they interrupt.
  useEffect(() => (hasPrompt || !isFocused ? pacing.startPause : undefined), [pacing, hasPrompt, isFocused]);
  useEffect(() => {
    pacing.setInFront(isFocused);
    return () => pacing.setInFront(false);
  }, [pacing, isFocused]);
  return pacing;
};
