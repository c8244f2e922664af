/*
 * Shares the message being acted on and a row of five recent reactions. The reactions start as the
 * defaults, are replaced once the stored ones have loaded, and are written back whenever one is
 * added. The message itself is kept only in state.
 */
import { useEffect, useState } from 'react';
import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';
import { getItem, setItem } from '@/storage/items';
import { recentDirectQuibReactionsKey as key } from '@/storage/keys';
import { createStateContext } from '@/utilities/createStateContext';

const defaultReactions = ['👍', '❤️', '➕', '😂', '😮'];

/**
 * A set keeps the first place of a repeated emoji, so 😂 put before the defaults gives 😂 👍 ❤️ ➕ 😮:
 * still five, none twice.
 */
const putFirst = (first: string[], others: string[]) =>
  [...new Set([...first, ...others])].slice(0, defaultReactions.length);

const loadReactions = async () => {
  // Anything stored but an array counts as empty, and entries that aren't strings are dropped; the
  // defaults then fill the free places.
  const stored = await getItem<unknown>({ key, fallback: [] });
  return putFirst(
    Array.isArray(stored) ? stored.filter(emoji => typeof emoji === 'string') : [],
    defaultReactions,
  );
};

const useDirectQuibToTakeActionState = () => {
  const [directQuib, setDirectQuibToTakeAction] = useState<DirectQuibMessage>();
  const [recentReactions, setRecentReactions] = useState(defaultReactions);
  useEffect(() => void loadReactions().then(setRecentReactions), []);

  return {
    directQuib,
    setDirectQuibToTakeAction,
    /** Most recent first. */
    recentReactions,
    addToRecentReactions: (emoji: string) => {
      const value = putFirst([emoji], recentReactions);
      setRecentReactions(value);
      void setItem({ key, value });
    },
  };
};

/** The message whose reactions or actions are open. */
export const [DirectQuibToTakeActionProvider, useDirectQuibToTakeAction] = createStateContext(
  useDirectQuibToTakeActionState,
  {
    directQuib: undefined,
    setDirectQuibToTakeAction: () => {},
    recentReactions: [],
    addToRecentReactions: () => {},
  },
);
