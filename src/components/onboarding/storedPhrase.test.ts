import { setStringAsync } from 'expo-clipboard';
import { askToChoose } from '@/platform/askToChoose';
import { readSecureItem } from '@/storage/items';
import { offerStoredPhrase } from './storedPhrase';

jest.mock('expo-clipboard', () => ({ setStringAsync: jest.fn() }));
jest.mock('@/platform/askToChoose', () => ({ askToChoose: jest.fn(async () => 'copy') }));
jest.mock('@/storage/items', () => ({ readSecureItem: jest.fn(async () => 'legal winner thank') }));

test.each([
  [true, "Your recovery phrase is copied to your clipboard. Keep it safe. You'll need it"],
  // The caller must not go on to delete the phrase.
  [false, 'Error reading mnemonic: The phrase could not be copied'],
])('a phrase counts as saved only if it was copied: %s', async (isCopied, said) => {
  jest.mocked(setStringAsync).mockResolvedValue(isCopied);
  expect(await offerStoredPhrase('currentAccount')).toBe(isCopied);
  expect(JSON.stringify(jest.mocked(askToChoose).mock.lastCall)).toContain(said);
});

test('a phrase that can’t be read now isn’t taken for a missing one, or the caller would delete it', async () => {
  jest.mocked(readSecureItem).mockRejectedValue(new Error('The keychain is locked'));
  expect(await offerStoredPhrase('previousAccount')).toBe(false);
  expect(askToChoose).toHaveBeenLastCalledWith(
    expect.objectContaining({ title: 'Error reading mnemonic: The keychain is locked' }),
  );
});
