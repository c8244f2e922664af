/*
 * Keeps one turns object while mounted and tells it about focus, prompts and foregrounding.
 */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { createTurns } from '@/miniapps/host/turns';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { useOnForeground } from '@/utilities/hooks';

/** Gives the user a turn whenever they come back from another app, screen or prompt. */
export const useTurns = () => {
  const [turns] = useState(createTurns);
  const isFocused = useIsFocused();
  const hasPrompt = !!useGlobalPrompts().activePromptKey;

  useOnForeground(turns.giveUserATurn);
  useEffect(() => turns.dropReads, [turns]);
  // Handing the turn over as cleanup delays it until the interruption ends: opening a prompt does
  // nothing yet, closing it gives the turn.
  useEffect(() => (hasPrompt || !isFocused ? turns.giveUserATurn : undefined), [turns, hasPrompt, isFocused]);
  useEffect(() => {
    turns.setInFront(isFocused);
    return () => turns.setInFront(false);
  }, [turns, isFocused]);
  return turns;
};
