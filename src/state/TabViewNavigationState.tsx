/*
 * Remembers in React state which inner tab is selected under each outer tab and shares it through
 * a context. The selection lasts as long as the provider stays mounted.
 */
import { useState } from 'react';
import { trackError } from '@/errors/trackError';
import { createStateContext } from '@/utilities/createStateContext';

export type TabViewNavigationState = Readonly<Record<string, string>>;

const useTabViewNavigationStateOfApp = () => {
  const [state, setState] = useState<TabViewNavigationState>({});
  return {
    getState: () => state,
    getCurrentTabName: (tabName: string) => state[tabName] || undefined,
    // The updater form builds on the latest record, so two calls in one batch for different tabs
    // are both kept.
    setCurrentTabName: (tabName: string, innerTabName: string) =>
      setState(current => ({ ...current, [tabName]: innerTabName })),
  };
};

const reportMisuse = (operation: string) =>
  trackError(
    new Error(`TabViewNavigationStateContext.${operation}() called before its initialized properly.`),
  );

/** The selected inner tab of each tab view, keyed by its parent tab's name. */
export const [TabViewNavigationStateProvider, useTabViewNavigationState] = createStateContext(
  useTabViewNavigationStateOfApp,
  {
    // Reports nothing, unlike the two functions below, and returns an empty record.
    getState: () => ({}),
    getCurrentTabName: () => {
      reportMisuse('getCurrentTabName');
      return undefined;
    },
    setCurrentTabName: () => reportMisuse('setCurrentTabName'),
  },
);
