import { render, screen } from '@testing-library/react-native';
import { Platform } from 'react-native';
import { SyncContacts } from './SyncContacts';

jest.mock('@/api/app/markPromptedFor', () => ({ useMarkPromptedFor: jest.fn() }));
jest.mock('@/state/ContactsPermission', () => ({
  useContactsPermission: () => ({ contactsEnabled: false }),
}));
jest.mock('@/state/UserAppContext', () => ({
  useUserAppContext: () => ({ shouldPromptForUserFollowsSyncContacts: true }),
}));

test.each([
  ['ios', 1],
  ['android', 0],
] as const)('on %s, syncing contacts is offered %d times', async (system, offers) => {
  jest.replaceProperty(Platform, 'OS', system);
  await render(<SyncContacts screen="followers" />);
  expect(screen.queryAllByText('Find your friends')).toHaveLength(offers);
  jest.restoreAllMocks();
});
