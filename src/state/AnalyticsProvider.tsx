import { useNavigation } from '@react-navigation/native';
import { createContext, type PropsWithChildren, use, useState } from 'react';
import { useAnalyticsEnabled } from '@/analytics/AnalyticsEnabled';
import { AnalyticsContext, type TrackEvent, trackEvent } from '@/analytics/useAnalytics';
import { logInDevOnly } from '@/errors/devLog';
import { type TabViewNavigationState, useTabViewNavigationState } from './TabViewNavigationState';

/** A navigator's route names, plus the inner tab selected in its first route. */
const getPath = (
  state: { routes: readonly { name: string }[] } | undefined,
  innerTabs: TabViewNavigationState,
) => {
  const names = state?.routes.map(({ name }) => name) ?? [];
  return [...names, names[0] && innerTabs[names[0]]].filter(Boolean).join('/');
};

const PathContext = createContext('');

/** The enclosing screen's navigation path at the time it opened. */
export const usePath = () => use(PathContext);

/** Adds the screen's location to every event; each screen has its own provider. */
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
