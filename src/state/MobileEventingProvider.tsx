import type { PropsWithChildren } from 'react';
import { EventingProvider, type StatsigEvent } from '@/analytics/EventingProvider';
import { useExperimentation } from '@/analytics/Experimentation';
import { useInternalEventing } from '@/analytics/InternalEventing';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useUserAppContext } from './UserAppContext';

/** The experiment service's event metadata: the fields as strings, without the action. */
const eventToPayload = ({ action: _, ...fields }: StatsigEvent): Record<string, string> =>
  Object.fromEntries(
    Object.entries(fields).flatMap(([name, value]) => (value === undefined ? [] : [[name, String(value)]])),
  );

/** The root eventing provider of a screen or the app: sends each kind of event to its service. */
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
