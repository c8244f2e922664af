/*
 * Checks the "Connect" button of the contacts prompt end to end, from opening it through the
 * global prompt state to its disappearance. The table supplies the permission read before the
 * press, the response to the request, and the toast and settings counts that follow. Expo's
 * permission calls, the sheet, the toast and the server call are mocked, while the global prompt
 * state and `askOrOpenSettings` are real.
 */
import { act, render, screen, userEvent } from '@testing-library/react-native';
import { getPermissionsAsync, requestPermissionsAsync } from 'expo-contacts';
import { useEffect } from 'react';
import { Linking } from 'react-native';
import { asyncStore } from '@/platform/asyncStore';
import { useContactsPermission } from '@/state/ContactsPermission';
import { GlobalPromptsProvider, useGlobalPrompts } from '@/state/GlobalPrompts';
import { syncContactsPromptKey } from '@/storage/promptKeys';
import { endAnimations } from '@/testing/fakeSheet';
import { SyncContactsPrompt } from './SyncContactsPrompt';

/**
 * Rejects on purpose, so all rows also prove that a failed server call doesn't keep the prompt
 * open.
 */
const mockMarkPromptedFor = jest.fn(async (_prompt: unknown) => {
  throw new Error('offline');
});
const mockShow = jest.fn();

jest.mock('expo-contacts', () => ({ getPermissionsAsync: jest.fn(), requestPermissionsAsync: jest.fn() }));
jest.mock(
  'react-native-safe-area-context',
  () => jest.requireActual('react-native-safe-area-context/jest/mock').default,
);
jest.mock('@/errors/trackError');
jest.mock('@/state/ContactsPermission', () => ({ useContactsPermission: jest.fn() }));
jest.mock('@/components/sheets/Sheet', () => jest.requireActual('@/testing/fakeSheet'));
jest.mock('@/components/toasts/useRootToast', () => ({ useRootToast: () => ({ show: mockShow }) }));
jest.mock('@/api/app/markPromptedFor', () => ({ useMarkPromptedFor: () => mockMarkPromptedFor }));

const Opener = () => {
  const { showGlobalPrompt } = useGlobalPrompts();
  // biome-ignore lint/correctness/useExhaustiveDependencies: opened once
  useEffect(() => showGlobalPrompt({ key: syncContactsPromptKey }), []);
  return null;
};

const granted = { granted: true, canAskAgain: true };
const refused = { granted: false, canAskAgain: true };
const refusedForGood = { granted: false, canAskAgain: false };

// In the last row `canAskAgain` is false, so `askOrOpenSettings` opens the settings and returns
// the permission it read: no toast, one settings call.
test.each([
  ['granted', { before: refused, response: granted, toasts: 1, settings: 0 }],
  ['refused', { before: refused, response: refused, toasts: 0, settings: 0 }],
  ['permanently denied', { before: refusedForGood, response: refusedForGood, toasts: 0, settings: 1 }],
])(
  '"Connect" with the permission %s closes the prompt',
  async (_, { before, response, toasts, settings }) => {
    await asyncStore.clear();
    // Resets the call counts but keeps the implementations, so the rejecting mock still rejects in
    // the next row.
    jest.clearAllMocks();
    jest.mocked(getPermissionsAsync).mockResolvedValue(before as never);
    jest.mocked(requestPermissionsAsync).mockResolvedValue(response as never);
    const openSettings = jest.spyOn(Linking, 'openSettings').mockResolvedValue();
    const setPermission = jest.fn();

    jest.mocked(useContactsPermission).mockReturnValue({ contactsEnabled: false, setPermission });
    await render(
      <GlobalPromptsProvider>
        <Opener />
        <SyncContactsPrompt />
      </GlobalPromptsProvider>,
    );
    await userEvent.press(await screen.findByText('Connect'));
    // Lets the promise chain started by the press finish before the sheet's animation is ended.
    await act(async () => {});
    await endAnimations();

    expect(screen.queryByText('Connect')).toBeNull();
    expect(setPermission).toHaveBeenCalledWith(response);
    expect(mockMarkPromptedFor).toHaveBeenCalledWith({ promptType: 'user-follows-sync-contacts' });
    // Compares both counts at once; a granted permission must give [1, 0].
    expect([mockShow.mock.calls.length, openSettings.mock.calls.length]).toEqual([toasts, settings]);
  },
);
