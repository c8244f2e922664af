/*
 * Mounts the name form with its data, update and navigation hooks mocked, then takes one edit from
 * a changing record through typing to three presses of the save button.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { EditChannelNameScreen } from './attributeScreens';

/**
 * Holds the state setter of the mocked record, so the test can change the record under the mounted
 * form.
 */
let mockRename: (name: string) => void;
const mockUpdate = jest.fn();
const mockPop = jest.fn();

jest.mock('@/components/screen/buildScreen', () => ({ buildScreen: (_: unknown, Body: unknown) => Body }));
jest.mock('@/api/channels/ownedChannels', () => ({ useUpdateChannel: () => mockUpdate }));
jest.mock('@/api/channels/channels', () => ({
  useChannel: () => {
    const [name, setName] = require('react').useState('Ferns');
    mockRename = setName;
    return { data: { name } };
  },
}));
jest.mock('@/routing/useNavigateAfterWork', () => ({
  useNavigateAfterWork: () => async (navigate: (actions: object) => void) => {
    navigate({ pop: mockPop });
    return true;
  },
}));

test('the form follows the record until the user types, and saves once', async () => {
  await render(<EditChannelNameScreen route={{ key: 'edit', params: { channelKey: 'ferns' } }} />);
  await act(() => mockRename('Ferns & co'));
  await fireEvent.changeText(screen.getByDisplayValue('Ferns & co'), ' Fronds ');
  // The typed text must win over this later change.
  await act(() => mockRename('Bracken'));

  // The update stays open until respond is called, so the second press comes during the save and
  // the third after it.
  let respond = () => {};
  mockUpdate.mockReturnValue(
    new Promise<void>(resolve => {
      respond = resolve;
    }),
  );
  const save = () => act(() => void fireEvent.press(screen.getByRole('button', { name: 'Save changes' })));
  await save();
  await save();
  await act(async () => respond());
  await save();
  expect(mockUpdate.mock.calls).toEqual([[{ key: 'ferns', name: 'Fronds' }]]);
  expect(mockPop).toHaveBeenCalledTimes(1);
});
