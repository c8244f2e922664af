import { callbackUrl } from './protocol';
import { handleWalletAppResponse, openProtocolClient } from './walletAppClient';

const mockConsume = jest.fn();
jest.mock('./protocolKit', () => ({ openClient: () => ({}), consumeResponse: mockConsume }));

test("a wallet app's answer is never opened as a page, and a failing client holds up no other link", async () => {
  const answer = `${callbackUrl}?p=e30`;
  const profile = `${callbackUrl}r`;
  expect([answer, profile].map(handleWalletAppResponse)).toEqual([true, false]);

  await openProtocolClient({ callbackUrl, hostUrl: 'https://wallet.example', hostPackageName: 'wallet' });
  mockConsume.mockReturnValueOnce(true).mockImplementationOnce(() => {
    throw new Error('Not an answer');
  });
  expect([answer, profile].map(handleWalletAppResponse)).toEqual([true, false]);
  expect(mockConsume.mock.calls).toEqual([[answer], [profile]]);
});
