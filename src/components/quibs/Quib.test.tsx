/*
 * Renders quibs with a real query client, API client and tracking provider, and checks what the
 * user sees after a like, a deletion and a press on a mention. The `draw` helper supplies the
 * providers and returns the spies. Its requests stay pending until the test refuses them, which
 * separates the optimistic state from the state after the failure.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { EventingProvider } from '@/analytics/EventingProvider';
import { createQueryClient } from '@/api/cache/createQueryClient';
import { globalQuibs } from '@/api/cache/globalCaches';
import { VellomireApiClientProvider } from '@/api/client/VellomireApiClientProvider';
import { ToastContext } from '@/components/toasts/useToast';
import { makeEmbeds, makeQuib } from '@/testing/makeQuib';
import { Quib } from './Quib';

const mockPush = jest.fn();

// Only `usePush` is replaced; the other exports stay real. The arrow reads `mockPush` when the
// hook runs, not while the mock is being set up.
jest.mock('@/routing/useNavigationMethods', () => ({
  ...jest.requireActual('@/routing/useNavigationMethods'),
  usePush: () => mockPush,
}));

const queryClient = createQueryClient();
// All tests share the client, so a quib marked as deleted in one must not linger in the cache for
// the next.
afterEach(() => queryClient.clear());

const draw = async (quibs: ReactNode) => {
  let refuse = () => {};
  // Every request gets this same promise. Calling `refuse` settles it with status 500 and an error
  // body, which the client treats as a failure.
  const refusal = new Promise(resolve => {
    refuse = () =>
      resolve({ status: 500, text: async () => JSON.stringify({ errors: [{ message: 'no' }] }) });
  });
  const onStatsigEvent = jest.fn();
  const onInternalEvents = jest.fn();
  const show = jest.fn();
  await render(
    <QueryClientProvider client={queryClient}>
      <VellomireApiClientProvider
        baseUrl="https://api.test"
        fetch={(() => refusal) as unknown as typeof fetch}
        signMessage={async () => ''}
      >
        <ToastContext value={{ show, update: () => {}, hide: () => {}, hideAll: () => {} }}>
          <EventingProvider
            on="home"
            handleStatsigEvent={onStatsigEvent}
            handleInternalEvents={onInternalEvents}
          >
            {quibs}
          </EventingProvider>
        </ToastContext>
      </VellomireApiClientProvider>
    </QueryClientProvider>,
  );
  return { refuse, onStatsigEvent, onInternalEvents, show };
};

test('a like updates every row of the quib optimistically, and rolls back on failure', async () => {
  const quib = makeQuib({ text: 'gm all', reactions: { count: 1 } });
  const { refuse, show } = await draw(
    <>
      <Quib quib={quib} />
      <Quib quib={{ ...quib, requib: true }} />
      <Quib quib={{ ...quib, hash: '0x2' }} />
    </>,
  );
  // Pressing the first row is enough, since the rows with the same hash are expected to follow.
  const [like] = screen.getAllByLabelText('Like');
  await fireEvent.press(like!);
  // Two of the three rows change: the quib and its requib share a hash, while the row with '0x2'
  // is a different quib and keeps its "Like".
  expect(screen.getAllByLabelText('Unlike')).toHaveLength(2);
  // Wrapped in `act` so that the rollback has been rendered before the next check.
  await act(async () => refuse());
  expect(screen.queryAllByLabelText('Unlike')).toHaveLength(0);
  expect(show).toHaveBeenCalledWith('Failed to like the quib.', { type: 'danger' });
});

test('a deleted quib shows a notice, also where it is quoted', async () => {
  const quib = makeQuib({ text: 'gone soon' });
  await draw(
    <>
      <Quib quib={quib} />
      <Quib quib={makeQuib({ hash: '0x2', embeds: makeEmbeds({ quibs: [quib] }) })} />
    </>,
  );
  // Once in its own row and once inside the quib that embeds it.
  expect(screen.getAllByText('gone soon')).toHaveLength(2);
  // Changes only the cache, not the props, so both places must be reading the cached version.
  await act(async () => globalQuibs.merge(queryClient, { hash: quib.hash, deleted: true }));
  expect(screen.queryByText('gone soon')).toBeNull();
  expect(screen.getAllByText('This quib has been deleted.')).toHaveLength(2);
});

test('pressing a mention tracks a quib click and opens only the profile', async () => {
  const quib = makeQuib({ text: 'hi @bob', mentions: [{ username: 'bob' }] });
  const { onStatsigEvent, onInternalEvents } = await draw(<Quib quib={quib} />);
  await fireEvent.press(screen.getByText('@bob'));
  // Exactly one push shows that the press didn't also open the quib around the mention.
  expect(mockPush).toHaveBeenCalledTimes(1);
  expect(mockPush).toHaveBeenCalledWith('User', { username: 'bob' });
  // Comparing all calls proves that the generic mention event isn't sent alongside the quib click.
  expect(onStatsigEvent.mock.calls).toEqual([[expect.objectContaining({ action: 'click_quib_mention' })]]);
  expect(onInternalEvents).toHaveBeenCalledWith(
    true,
    expect.objectContaining({
      data: expect.objectContaining({ subType: 'click-mention', quibHash: quib.hash }),
    }),
    expect.objectContaining({ type: 'quib-view' }),
  );
});
