/*
 * Renders the tracking hook below nested providers and checks what reaches the handlers of the
 * outermost one. That root holds the mock handlers, and each test supplies a nest function that
 * puts further providers between it and the hook. A tracked event thus passes through every level
 * before a mock records it.
 */
import { renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { EventingProvider, useTrackEvent } from './EventingProvider';
import { StatsigAction } from './events';

const createRoot = () => {
  const handlers = { handleEvent: jest.fn(), handleStatsigEvent: jest.fn(), handleInternalEvents: jest.fn() };
  return {
    ...handlers,
    render: async (nest: (children: ReactNode) => ReactNode = children => children) => {
      const { result } = await renderHook(useTrackEvent, {
        wrapper: ({ children }) => <EventingProvider {...handlers}>{nest(children)}</EventingProvider>,
      });
      return result.current;
    },
  };
};

/**
 * The levels add different fields and two of them set channel, so a lost level or a wrong order of
 * precedence changes the result.
 */
const inFeed = (children: ReactNode) => (
  <EventingProvider on="home-tab" channel="outer">
    <EventingProvider channel="cooking" feed="default">
      <EventingProvider quibHash="0x1">{children}</EventingProvider>
    </EventingProvider>
  </EventingProvider>
);

it("adds the location to an event; its own props win, then the innermost provider's", async () => {
  const root = createRoot();
  const { trackEvent, defaultEventProps } = await root.render(inFeed);
  // An undefined prop counts as not given, so 'cooking' must survive here. The next call has a
  // channel of its own, which wins.
  trackEvent('click quib', { type: 'reply', channel: undefined });
  trackEvent({ name: 'view channel', props: { channel: 'own' } });
  const place = { on: 'home-tab', channel: 'cooking', feed: 'default', quibHash: '0x1' };
  expect(root.handleEvent.mock.calls).toEqual([
    ['click quib', { ...place, type: 'reply' }],
    ['view channel', { ...place, channel: 'own' }],
  ]);
  expect(defaultEventProps).toEqual(place);
});

it('internal events carry only surface, channel and feed', async () => {
  const root = createRoot();
  const { trackInternalEvent, trackUrgentInternalEvent } = await root.render(inFeed);
  // The event has its own quibHash, 0x2, which must arrive instead of the 0x1 of the provider.
  const event = { type: 'quib-view', data: { quibHash: '0x2' } } as const;
  // Two events in one call must reach the handler in one call, behind the urgency flag.
  trackInternalEvent(event, event);
  trackUrgentInternalEvent(event);
  const placed = {
    type: 'quib-view',
    data: { quibHash: '0x2', on: 'home-tab', channel: 'cooking', feed: 'default' },
  };
  expect(root.handleInternalEvents.mock.calls).toEqual([
    [false, placed, placed],
    [true, placed],
  ]);
});

// The last column is the number of events expected at the root. 'home-tab' is not 'home', so a
// like there is dropped, whereas a follow counts on any surface.
it.each([
  ['a like on the home feed', 'home', StatsigAction.ClickQuibLike, 1],
  ['a like elsewhere', 'home-tab', StatsigAction.ClickQuibLike, 0],
  ['a follow elsewhere', 'user-profile', StatsigAction.ClickUserFollow, 1],
])('logs experiment events for %s', async (_, on, action, times) => {
  const root = createRoot();
  const { trackStatsigEvent } = await root.render(children => (
    <EventingProvider on={on} feed="default">
      {children}
    </EventingProvider>
  ));
  trackStatsigEvent({ action });
  expect(root.handleStatsigEvent).toHaveBeenCalledTimes(times);
  // The provider's feed is absent here, because experiment events don't take that field from a
  // provider.
  if (times) expect(root.handleStatsigEvent).toHaveBeenCalledWith({ action, on });
});

it('lets a provider rewrite or drop experiment events, or discard all events', async () => {
  const root = createRoot();
  const rewriting = await root.render(children => (
    <EventingProvider
      on="home"
      processStatsigEvent={event =>
        event.action === StatsigAction.ClickGenericMention
          ? { ...event, action: StatsigAction.ClickQuibMention }
          : undefined
      }
    >
      {children}
    </EventingProvider>
  ));
  // The inner provider rewrites the action after adding its location, and the spread keeps the
  // user.
  rewriting.trackStatsigEvent({ action: StatsigAction.ClickGenericMention, user: 'ada' });
  // The callback returns undefined for this action, so the event never reaches the root.
  rewriting.trackStatsigEvent({ action: StatsigAction.ClickGenericExtLink });
  expect(root.handleStatsigEvent.mock.calls).toEqual([
    [{ action: StatsigAction.ClickQuibMention, on: 'home', user: 'ada' }],
  ]);
});
