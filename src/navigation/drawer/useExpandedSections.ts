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

/** The drawer mounts shortly after startup, which has just fetched the preferences. */
const preferencesStaleTime = 10_000;

/** Which drawer sections are expanded; stored on the backend. */
export const useExpandedSections = () => {
  const { data } = useNonSuspenseUserPreferences({ staleTime: preferencesStaleTime });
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
