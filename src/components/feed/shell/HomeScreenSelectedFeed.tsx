/*
 * Keeps the selected feed key, 'home' at first, in state shared through a context. Both fields are
 * typed as optional, so readers must handle their absence.
 */
import { useState } from 'react';
import { createStateContext } from '@/utilities/createStateContext';

type SelectedFeed = { feedKey: string; setFeedKey: (feed: { feedKey: string }) => void };

const useSelectedFeedState = (): SelectedFeed => {
  const [feedKey, setFeedKey] = useState('home');
  return { feedKey, setFeedKey: feed => setFeedKey(feed.feedKey) };
};

/** The selected page of the home screen. */
export const [HomeScreenSelectedFeedContextProvider, useHomeScreenSelectedFeed] = createStateContext<
  Partial<SelectedFeed>
>(useSelectedFeedState, {});
