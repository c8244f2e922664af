/*
 * Tests when the contacts banner is offered and that dismissing it is reported. The mocks satisfy
 * the other conditions, so in the first test the platform alone decides.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Platform } from 'react-native';
import { SyncContacts } from './SyncContacts';

/**
 * Async because the component calls `catch` on the result; a bare mock would return undefined and
 * throw there.
 */
const mockMarkPromptedFor = jest.fn(async (_: object) => {});
jest.mock('@/api/app/markPromptedFor', () => ({ useMarkPromptedFor: () => mockMarkPromptedFor }));
jest.mock('@/state/ContactsPermission', () => ({
  useContactsPermission: () => ({ contactsEnabled: false }),
}));
jest.mock('@/state/UserAppContext', () => ({
  useUserAppContext: () => ({ shouldPromptForUserFollowsSyncContacts: true }),
}));

test.each([
  ['ios', 1],
  ['android', 0],
  ['web', 0],
] as const)('on %s, syncing contacts is offered %d times', async (system, offers) => {
  jest.replaceProperty(Platform, 'OS', system);
  await render(<SyncContacts screen="followers" />);
  expect(screen.queryAllByText('Find your friends')).toHaveLength(offers);
  jest.restoreAllMocks();
});

// The platform isn't replaced here, so the test needs a default of `ios` for the banner to appear.
test('the offer can be dismissed for good', async () => {
  await render(<SyncContacts screen="following" />);
  await fireEvent.press(screen.getByRole('button', { name: 'Dismiss' }));
  expect(screen.queryByText('Find your friends')).toBeNull();
  expect(mockMarkPromptedFor).toHaveBeenCalledWith({ promptType: 'user-follows-sync-contacts' });
});
