import { useState } from 'react';
import { useNonSuspenseUserPreferences, useSetUserPreferences } from '@/api/settings/userPreferences';
import { trackError } from '@/errors/trackError';
import type { FeedSections } from './sortFeeds';

type Section = keyof FeedSections;

const preferenceOf = {
  favorites: 'expandFavoriteFeeds',
  active: 'expandActiveFeeds',
  all: 'expandAllFeeds',
} as const;

/** The drawer is drawn a moment after the start, which has just asked. */
const sinceStart = 10_000;

/** Which sections of the drawer are unfolded; the backend remembers it. */
export const useExpandedSections = () => {
  const { data } = useNonSuspenseUserPreferences({ staleTime: sinceStart });
  const setUserPreferences = useSetUserPreferences();
  const [pressed, setPressed] = useState<Partial<Record<Section, boolean>>>({});

  const isSectionExpanded = (section: Section) =>
    pressed[section] ?? data?.result.preferences[preferenceOf[section]] !== false;

  return {
    isExpanded: {
      favorites: isSectionExpanded('favorites'),
      active: isSectionExpanded('active'),
      all: isSectionExpanded('all'),
    },
    toggle: (section: Section) => {
      const willExpand = !isSectionExpanded(section);
      setPressed(current => ({ ...current, [section]: willExpand }));
      setUserPreferences({ preferences: { [preferenceOf[section]]: willExpand } }).catch(trackError);
    },
  };
};
