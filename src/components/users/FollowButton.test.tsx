/*
 * Presses a follow button inside an EventingProvider and compares the full list of handled events,
 * so an additional event would fail the test as well. The target has no viewerContext, counts as
 * not followed, and so gives "is remove" as false.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { EventingProvider } from '@/analytics/EventingProvider';
import { renderWithApi } from '@/testing/renderWithApi';
import { FollowButtonV2 } from './FollowButton';

test('a follow is tracked with the surface it was made on', async () => {
  const handleEvent = jest.fn();
  await renderWithApi(
    () => {},
    {},
    () => (
      <EventingProvider on="explore-users" handleEvent={handleEvent}>
        <FollowButtonV2 targetUser={{ zun: 2 }} />
      </EventingProvider>
    ),
  );
  await fireEvent.press(screen.getByRole('button'));
  expect(handleEvent.mock.calls).toEqual([['follow user', { on: 'explore-users', 'is remove': false }]]);
});
