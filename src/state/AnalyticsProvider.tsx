import { useNavigation } from '@react-navigation/native';
import { createContext, type PropsWithChildren, use, useState } from 'react';
import { useAnalyticsEnabled } from '@/analytics/AnalyticsEnabled';
import { AnalyticsContext, type TrackEvent, trackEvent } from '@/analytics/useAnalytics';
import { logInDevOnly } from '@/errors/devLog';
import { type TabViewNavigationState, useTabViewNavigationState } from './TabViewNavigationState';

/** The names of a navigator's routes, and the inner tab that its first one shows. */
export const getPath = (
  state: { routes: readonly { name: string }[] } | undefined,
  innerTabs: TabViewNavigationState,
) => {
  const names = state?.routes.map(({ name }) => name) ?? [];
  return [...names, names[0] && innerTabs[names[0]]].filter(Boolean).join('/');
};

const PathContext = createContext('');

/** The way to the screen around the caller, as it was when the screen opened. */
export const usePath = () => use(PathContext);

/** Says of every event which screen it comes from; each screen has its own. */
export const AnalyticsProvider = ({ children }: PropsWithChildren) => {
  const { isEnabled } = useAnalyticsEnabled();
  const navigation = useNavigation();
  const [stateAtOpening] = useState(() => navigation.getState());
  const path = getPath(stateAtOpening, useTabViewNavigationState().getState());

  const trackEventOfScreen: TrackEvent = (name, props) => {
    if (!isEnabled) return;
    logInDevOnly(`[AMP] event: [${name}]: `, props);
    trackEvent(name, { ...props, location: path });
  };

  return (
    <PathContext value={path}>
      <AnalyticsContext value={{ trackEvent: trackEventOfScreen }}>{children}</AnalyticsContext>
    </PathContext>
  );
};
