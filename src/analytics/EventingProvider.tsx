/*
 * Passes analytics events up a chain of nested providers that add where they happened. A tracking
 * call starts at the nearest provider, which fills in fields that the event lacks and then gives
 * it to its own handler or, without one, to the level above. Since the fields are added on the way
 * up, an inner provider's value wins over an outer one's. Above the outermost provider are
 * functions that do nothing, so an event that no level handles disappears silently.
 */
import { createContext, type PropsWithChildren, use } from 'react';
import type { EventProperties } from '@/platform/productAnalytics';
import { forwarded } from '@/utilities/forwardedContexts';
import { mergeExceptArrays } from '@/utilities/records';
import { StatsigAction, type StatsigActionName } from './events';
import type { NewInternalEvent } from './InternalEventBatcher';

/** Where an action happens; each nested provider adds its own fields. */
export type EventingProperties = {
  /** The surface, such as "home" or "user-profile". */
  on?: string;
  /** A channel key or feed key. */
  channel?: string;
  feed?: string;
  quibHash?: string;
  quibChannel?: string;
  notificationType?: string;
};

export type StatsigEvent = {
  action: StatsigActionName;
  on?: string;
  user?: string;
  channel?: string;
  to?: string;
  url?: string;
  quibHash?: string;
  quibChannel?: string;
};

type NamedEvent = { name: string; props?: EventProperties };

/**
 * Accepts either a name with optional props or one object holding both.
 */
type TrackNamedEvent = (...event: [name: string, props?: EventProperties] | [event: NamedEvent]) => void;

type EventingOptions = {
  /** Rewrites an experiment event; return undefined to drop it. */
  processStatsigEvent?: (event: StatsigEvent) => StatsigEvent | undefined;
  /**
   * A handler ends the journey of its kind of event: nothing is passed further up. Each kind is
   * separate, so a provider can handle one and let the others through.
   */
  handleStatsigEvent?: (event: StatsigEvent) => void;
  handleEvent?: (name: string, props: EventProperties) => void;
  handleInternalEvents?: (isUrgent: boolean, ...events: NewInternalEvent[]) => void;
};

type Eventing = {
  trackEvent: TrackNamedEvent;
  trackStatsigEvent: (event: StatsigEvent) => void;
  trackInternalEvent: (...events: NewInternalEvent[]) => void;
  trackUrgentInternalEvent: (...events: NewInternalEvent[]) => void;
  /**
   * The location merged from the enclosing providers, for code that needs it without tracking an
   * event.
   */
  defaultEventProps: EventingProperties;
};

const EventingContext = forwarded(
  createContext<Eventing>({
    trackEvent: () => {},
    trackStatsigEvent: () => {},
    trackInternalEvent: () => {},
    trackUrgentInternalEvent: () => {},
    defaultEventProps: {},
  }),
);

/**
 * Applied only where an event is handled, when the levels below have already had their chance to
 * set or rewrite its fields.
 */
const isMeasured = ({ on, action }: StatsigEvent) =>
  on === 'home' || action === StatsigAction.ClickUserFollow;

const createLevel = (
  above: Eventing,
  properties: EventingProperties,
  { processStatsigEvent, handleStatsigEvent, handleEvent, handleInternalEvents }: EventingOptions,
): Eventing => {
  const { on, channel, feed, quibHash, quibChannel } = properties;

  const passInternalEvents = (isUrgent: boolean, events: NewInternalEvent[]) => {
    // The location goes inside data, beneath the event's own values. Only these three fields are
    // added, so a provider's quibHash stays out.
    const placed = events.map(event => ({
      ...event,
      data: mergeExceptArrays({ on, channel, feed }, event.data),
    }));
    // One handler serves both kinds and tells them apart by the flag. Without a handler, the
    // matching function above must be called, or the urgency would be lost.
    if (handleInternalEvents) handleInternalEvents(isUrgent, ...placed);
    else if (isUrgent) above.trackUrgentInternalEvent(...placed);
    else above.trackInternalEvent(...placed);
  };

  return {
    trackEvent: (event, givenProps?: EventProperties) => {
      const { name, props } = typeof event === 'string' ? { name: event, props: givenProps } : event;
      // With 'cooking' set inside 'outer', the inner level adds channel 'cooking'; at the outer
      // level that is already the event's own value, so it stays.
      const placed = mergeExceptArrays(properties, props ?? {});
      if (handleEvent) handleEvent(name, placed);
      else above.trackEvent(name, placed);
    },
    trackStatsigEvent: event => {
      const placed = mergeExceptArrays({ on, channel, quibHash, quibChannel }, event);
      // Runs after this level's location is added, and an outer provider's callback receives what
      // the inner one returned.
      const processed = processStatsigEvent ? processStatsigEvent(placed) : placed;
      if (!processed) return;
      // At a level with a handler, an event that isn't measured ends here and isn't offered to the
      // levels above.
      if (!handleStatsigEvent) above.trackStatsigEvent(processed);
      else if (isMeasured(processed)) handleStatsigEvent(processed);
    },
    trackInternalEvent: (...events) => passInternalEvents(false, events),
    trackUrgentInternalEvent: (...events) => passInternalEvents(true, events),
    defaultEventProps: mergeExceptArrays(above.defaultEventProps, properties),
  };
};

/** Adds location properties to the events that bubble up from its descendants. */
export const EventingProvider = ({
  on,
  channel,
  feed,
  quibHash,
  quibChannel,
  notificationType,
  processStatsigEvent,
  handleStatsigEvent,
  handleEvent,
  handleInternalEvents,
  children,
}: PropsWithChildren<EventingProperties & EventingOptions>) => {
  // The context read here is that of the level above, since a component doesn't see the value it
  // provides itself.
  const level = createLevel(
    use(EventingContext),
    { on, channel, feed, quibHash, quibChannel, notificationType },
    { processStatsigEvent, handleStatsigEvent, handleEvent, handleInternalEvents },
  );
  return <EventingContext value={level}>{children}</EventingContext>;
};

/** Tracks user actions; the enclosing providers add where they happened. */
export const useTrackEvent = () => use(EventingContext);
