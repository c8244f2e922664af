/*
 * Passes two links to handleWalletAppResponse in three states: before the kit is loaded, when the
 * kit declines a link, and when it throws. The order matters, because openProtocolClient sets the
 * module's kit and nothing unsets it.
 */
import { callbackUrl } from './protocol';
import { handleWalletAppResponse, openProtocolClient } from './walletAppClient';

const mockConsume = jest.fn();
jest.mock('./protocolKit', () => ({ openClient: () => ({}), consumeResponse: mockConsume }));

test("a wallet app's answer is never opened as a page, even if the client doesn't expect or can't read it", async () => {
  const answer = `${callbackUrl}?p=e30`;
  // One more letter makes this another path; only a question mark right after the callback address
  // marks an answer.
  const profile = `${callbackUrl}r`;
  expect([answer, profile].map(handleWalletAppResponse)).toEqual([true, false]);

  const hostUrl = 'https://wallet.example';
  await openProtocolClient({ name: 'Wallet', callbackUrl, hostUrl, hostPackageName: 'wallet' });
  mockConsume.mockReturnValue(false);
  expect([answer, profile].map(handleWalletAppResponse)).toEqual([true, false]);
  mockConsume.mockImplementation(() => {
    throw new Error('Not an answer');
  });
  expect([answer, profile].map(handleWalletAppResponse)).toEqual([true, false]);
  expect(mockConsume).toHaveBeenCalledWith(answer);
});
