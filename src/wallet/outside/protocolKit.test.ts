/*
 * Checks that the kit's client, once configured for one wallet app on an iPhone, refuses to work
 * for another and asks for a restart, yet still serves the first.
 */
import { configure } from '@coinbase/wallet-mobile-sdk';
import { Alert } from 'react-native';
import { WALLET_CONFIGS } from '@/wallet/configs';
import { callbackUrl } from './protocol';
import { openClient } from './protocolKit';

jest.mock('@coinbase/wallet-mobile-sdk', () => ({
  configure: jest.fn(),
  makeRequest: jest.fn(async () => []),
  WalletMobileSDKEVMProvider: class {},
}));
/**
 * Presses the first button at once. The refusal waits until the alert is closed, so the requests
 * below would otherwise hang.
 */
const alert = jest
  .spyOn(Alert, 'alert')
  .mockImplementation((_title, _message, buttons) => buttons?.[0]?.onPress?.());

test('an iPhone asks for a restart instead of opening the wallet app that was used before', async () => {
  const open = (type: 'coinbase' | 'rainbow') => openClient({ ...WALLET_CONFIGS[type], callbackUrl });
  open('coinbase');
  const { makeRequest, provider } = open('rainbow');
  // A page may ask for this at any time.
  expect(await provider.request({ method: 'eth_accounts' })).toEqual([]);
  expect(alert).not.toHaveBeenCalled();

  await expect(provider.request({ method: 'eth_requestAccounts' })).rejects.toMatchObject({ code: 4001 });
  await expect(makeRequest([])).rejects.toMatchObject({ code: 4001 });
  expect(alert.mock.lastCall?.[0]).toBe('Close and reopen Brimlark to use Rainbow');

  expect(await open('coinbase').makeRequest([])).toEqual([]);
  // Both calls are for coinbase; opening rainbow left the kit's configuration alone.
  expect(configure).toHaveBeenCalledTimes(2);
});
