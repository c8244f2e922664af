/*
 * Checks what the two uploads post on the sync channel, with canned API responses and a mocked
 * wallet and key transport. The mocked encryption returns the message as it is, so a test can look
 * for the secret in the recorded request.
 */
import { act } from '@testing-library/react-native';
import { renderWithApi } from '@/testing/renderWithApi';
import { useUploadAuthToken, useUploadMnemonic } from './uploads';

// This wallet has no mnemonic, which is what makes the phrase upload fail below.
jest.mock('../Wallet', () => ({ useWallet: () => ({ signMessage: async () => '0x1' }) }));
jest.mock('expo-crypto', () => ({ randomUUID: () => 'nonce' }));
jest.mock('@/cryptography/keyTransports', () => ({
  getKeyTransport: async () => ({
    encryptString: async (channelId: string, message: string) => ({ channelId, message }),
  }),
}));

/**
 * A rejection becomes its message, so one comparison covers both the outcome and the requests made
 * before it.
 */
const upload = async (useUpload: typeof useUploadMnemonic, token?: object) => {
  const { result, requests } = await renderWithApi(useUpload, {
    'PUT /v2/onboarding-state': { body: { result: { state: {}, token } } },
    'POST /v2/sync-channel': {},
  });
  const outcome = await act(() =>
    result.current({ channelId: 'c' }).then(
      () => 'sent',
      error => error.message,
    ),
  );
  return { outcome, posts: requests.filter(request => request.startsWith('POST')) };
};

test('the peer gets a freshly issued auth token', async () => {
  expect(await upload(useUploadAuthToken, { secret: 'fresh' })).toEqual({
    outcome: 'sent',
    posts: [expect.stringContaining('fresh')],
  });
});

test.each([
  [useUploadAuthToken, 'The response holds no auth token'],
  [useUploadMnemonic, 'This device has no recovery phrase'],
])('without its secret, upload %# fails and posts nothing', async (useUpload, outcome) => {
  expect(await upload(useUpload)).toEqual({ outcome, posts: [] });
});
