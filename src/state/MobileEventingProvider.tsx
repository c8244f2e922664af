import type { PropsWithChildren } from 'react';
import { EventingProvider, type StatsigEvent } from '@/analytics/EventingProvider';
import { useExperimentation } from '@/analytics/Experimentation';
import { useInternalEventing } from '@/analytics/InternalEventing';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useUserAppContext } from './UserAppContext';

/** What the experiment service keeps with an event: its fields as texts, without the action itself. */
export const eventToPayload = ({ action: _, ...fields }: StatsigEvent): Record<string, string> =>
  Object.fromEntries(
    Object.entries(fields).flatMap(([name, value]) => (value === undefined ? [] : [[name, String(value)]])),
  );

/** The topmost level of a screen or of the app: from here every kind of event goes to its service. */
export const MobileEventingProvider = ({ children }: PropsWithChildren) => {
  const { statsigEnabled } = useUserAppContext();
  const { trackExperimentationEvent } = useExperimentation();
  const { trackEvent } = useAnalytics();
  const { _trackInternalEvent, _trackUrgentInternalEvent } = useInternalEventing();

  return (
    <EventingProvider
      handleStatsigEvent={event => {
        if (statsigEnabled && event.action) trackExperimentationEvent(event.action, eventToPayload(event));
      }}
      handleEvent={trackEvent}
      handleInternalEvents={(isUrgent, ...events) =>
        isUrgent ? _trackUrgentInternalEvent(...events) : _trackInternalEvent(...events)
      }
    >
      {children}
    </EventingProvider>
  );
};
