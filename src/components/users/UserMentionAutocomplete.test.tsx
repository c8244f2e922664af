import { fireEvent, render, screen } from '@testing-library/react-native';
import { useSearchUsers } from '@/api/explore/searchUsers';
import type { UserRecord } from '@/api/records/UserRecord';
import { UserMentionAutocomplete } from './UserMentionAutocomplete';

jest.mock('@/api/explore/searchUsers', () => ({
  ...jest.requireActual('@/api/explore/searchUsers'),
  useSearchUsers: jest.fn(),
}));
jest.mock('@shopify/flash-list', () => ({ FlashList: require('react-native').FlatList }));

const pilar = { zun: 1, username: 'pilar' } as UserRecord;
const dot = { zun: 2, username: 'dot' } as UserRecord;

beforeEach(() => {
  jest
    .mocked(useSearchUsers)
    .mockImplementation(
      ({ q }) => ({ flatData: q === 'pi' ? [pilar] : [], fetchNextPage: jest.fn() }) as never,
    );
});

test.each<[string | undefined, UserRecord[], string[]]>([
  [undefined, [dot], []],
  ['', [], []],
  ['', [dot], ['@dot']],
  ['pi', [dot], ['@pilar']],
  ['zz', [dot], ['@dot']],
  ['zz', [], ['No users found']],
])('the fragment %j with the prefill %j shows %j', async (mentionText, prefillUsers, shown) => {
  await render(
    <UserMentionAutocomplete
      mentionText={mentionText}
      prefillUsers={prefillUsers}
      onAutocompleteMention={jest.fn()}
    />,
  );
  expect(screen.queryAllByText(/^@|^No users/).map(text => text.props.children)).toEqual(shown);
});

test('a press hands over the user', async () => {
  const onPick = jest.fn();
  await render(<UserMentionAutocomplete mentionText="pi" onAutocompleteMention={onPick} />);
  await fireEvent.press(screen.getByText('@pilar'));
  expect(onPick.mock.calls).toEqual([[pilar]]);
});
