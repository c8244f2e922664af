/*
 * Keeps the latest navigation events in one array that lasts as long as the provider. Recording
 * changes that array in place, so whoever holds it sees new events without asking again.
 */
import { useState } from 'react';
import { createStateContext } from '@/utilities/createStateContext';

export type NavigationEvent = {
  type:
    | 'push'
    | 'navigate'
    | 'replace'
    | 'pushToNestedStack'
    | 'navigateToNestedScreen'
    | 'pop'
    | 'popToTop'
    | 'goBack'
    | 'openDrawer'
    | 'screenFocused'
    /** The user restarted the app from the first screen after an error. */
    | 'startAgain';
  name?: string;
  screen?: string;
  stack?: string;
  tab?: string;
  params?: object;
  isFromDeepLink?: boolean;
  isFromPushNotification?: boolean;
};
type RecordedNavigationEvent = NavigationEvent & { timestamp: number };

const maxEvents = 100;

export const createNavigationHistory = () => {
  const navigationHistory: RecordedNavigationEvent[] = [];
  return {
    navigationHistory: navigationHistory as readonly RecordedNavigationEvent[],
    trackNavigationEvent: (event: NavigationEvent) => {
      // The timestamp comes after the spread, so the time of recording wins over a field of that
      // name in the event.
      navigationHistory.unshift({ ...event, timestamp: Date.now() });
      // Cuts the oldest from the end: 101 entries become 100. Without the minimum, 3 entries would
      // be stretched to a length of 100 with empty slots.
      navigationHistory.length = Math.min(navigationHistory.length, maxEvents);
    },
  };
};

/**
 * Leaves out the setter, as the history object is never replaced.
 */
const useNavigationHistoryState = () => useState(createNavigationHistory)[0];

/** Recent navigation events, newest first; recording one causes no re-render. */
export const [NavigationHistoryProvider, useNavigationHistory] = createStateContext(
  useNavigationHistoryState,
  { navigationHistory: [], trackNavigationEvent: () => {} },
);
