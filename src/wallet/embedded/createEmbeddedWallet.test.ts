import { keccak256 } from 'viem';
import { parseSiweMessage } from 'viem/siwe';
import { VellomireApiError } from '@/api/client/apiErrors';
import { setErrorReporter } from '@/errors/trackError';
import { isEmbeddedWalletAvailable } from '@/platform/embeddedWallet';
import { eventually } from '@/testing/eventually';
import { createFakeWalletService, signedWithNonce, walletAddressOf } from '@/testing/fakeWalletService';
import { base, mainnet } from '@/wallet/chains';
import { loadWalletService } from './loadService';

let reports: string[] = [];
beforeEach(() => {
  reports = [];
  setErrorReporter(({ message }) => reports.push(message));
});

const address = walletAddressOf(7);

const createServiceWithoutWallet = () => {
  const fake = createFakeWalletService();
  fake.users.set('7', { id: '7', createdAt: 0 });
  return fake;
};

test('the first connect logs in, creates one wallet and registers its address once', async () => {
  const { service, answer, openWallet } = createServiceWithoutWallet();
  const registerAddress = jest.fn(async () => {});
  const wallet = openWallet({ hasRegisteredAddress: false, registerAddress });

  expect(await Promise.all([wallet.connect(), wallet.connect()])).toEqual([address, address]);
  await wallet.connect();

  expect(service.finishLogin.mock.calls.map(([{ message }]) => parseSiweMessage(message))).toMatchObject([
    { uri: 'https://vellomire.com/login', chainId: 10, nonce: 'nonce1234', resources: ['vellomire://zun/7'] },
  ]);
  expect(service.createWallet.mock.calls).toEqual([
    [{ recoveryMethod: 'recovery-encryption-key', recoveryKey: 'recovery key' }],
  ]);
  expect(wallet.state.get()).toMatchObject({ address, chainId: '0xa' });
  await eventually(() => expect(registerAddress.mock.calls).toEqual([[{ address, signature: '0x51' }]]));
  expect(answer.mock.calls[0]?.[0].params).toEqual([`7-${address.toLowerCase()}`, address]);
});

test('a wallet that is created after a change of the custody key is registered in place of the former one', async () => {
  const { openWallet } = createServiceWithoutWallet();
  const registerAddress = jest.fn(async () => {}).mockRejectedValueOnce(new Error('No response'));
  const launch = () => openWallet({ hasRegisteredAddress: true, registerAddress }).connect();
  for (const registrations of [1, 2]) {
    await launch();
    await eventually(() => expect(registerAddress).toHaveBeenCalledTimes(registrations));
  }
  expect(registerAddress).toHaveBeenLastCalledWith({ address, signature: '0x51' });

  await launch();
  await new Promise(setImmediate);
  expect(registerAddress).toHaveBeenCalledTimes(2);
});

test("another account's registration on the same phone doesn't stand for a failed one", async () => {
  const { service, users, openWallet } = createServiceWithoutWallet();
  users.set('8', { id: '8', createdAt: 0 });
  const registerAddress = jest.fn(async () => {}).mockRejectedValueOnce(new Error('No response'));
  for (const [index, zun] of [7, 8, 7].entries()) {
    await openWallet({ zun, hasRegisteredAddress: true, registerAddress }).connect();
    await eventually(() => expect(registerAddress).toHaveBeenCalledTimes(index + 1));
    await service.logout();
  }
  expect(registerAddress).toHaveBeenLastCalledWith({ address, signature: '0x51' });
});

test.each([
  [{}, 2],
  [{ status: 503, responseData: { errors: [] } }, 2],
  // A proxy's.
  [{ status: 404, responseData: 'Not found' }, 2],
  [{ status: 409, responseData: { errors: [] } }, 1],
])('a registration that fails with %o is sent %i times in all', async (failure, times) => {
  const error = new VellomireApiError({ endpointName: 'putBrimlarkWalletAddress', ...failure });
  const registerAddress = jest.fn(async () => {}).mockRejectedValueOnce(error);
  const wallet = createFakeWalletService().openWallet({ hasRegisteredAddress: false, registerAddress });
  await wallet.connect();
  await eventually(() => expect(reports).toEqual([error.message]));
  for (let returns = 0; returns < 2; returns += 1) await wallet.registerAgain();
  expect(registerAddress).toHaveBeenCalledTimes(times);
});

test('a new device recovers the wallet with the key, if that is its recovery method', async () => {
  const { service, device, users, openWallet } = createFakeWalletService();
  const withMethod = (recoveryMethod: string) => ({
    id: '7',
    createdAt: 0,
    wallet: { address, recoveryMethod },
  });
  device.isRecovered = false;
  users.set('7', withMethod('privy'));
  await expect(openWallet().connect()).rejects.toThrow('recovery_method privy is unsupported');

  await service.logout();
  users.set('7', withMethod('recovery-encryption-key'));
  expect(await openWallet().connect()).toBe(address);
  expect(service.getProvider).toHaveBeenLastCalledWith('recovery key');

  await service.logout();
  users.set('7', withMethod('privy'));
  await openWallet().connect();
  await eventually(() => expect(service.setRecoveryKey.mock.calls).toEqual([['recovery key']]));
  expect(service.createWallet).not.toHaveBeenCalled();
});

test.each([
  [{ isOnline: true }, 4, 'No recovery key found'],
  [{ isOnline: false }, 1, 'No recovery key found'],
  [{ isRestricted: true }, 0, 'geo restricted'],
])('a failing connect with %o makes %i runs', async (inputs, runs, message) => {
  const wallet = createServiceWithoutWallet().openWallet({
    ...inputs,
    fetchRecoveryKey: async () => undefined,
  });
  await expect(wallet.connect()).rejects.toThrow(message);
  expect(reports).toEqual(Array(runs).fill('[EmbeddedWallet] failed to connect'));
});

test('a connect during the reruns of another joins it rather than create a second wallet', async () => {
  const { service, openWallet } = createServiceWithoutWallet();
  let second: Promise<string> | undefined;
  const fetchRecoveryKey = jest
    .fn(async () => {
      second ??= wallet.connect();
      return 'recovery key';
    })
    .mockRejectedValueOnce(new Error('offline'));
  const wallet = openWallet({ fetchRecoveryKey });

  await wallet.connect();
  expect(await second).toBe(address);
  expect(service.createWallet).toHaveBeenCalledTimes(1);
});

test("after a failed log-out the next account never gets the former one's wallet", async () => {
  const { service, openWallet } = createFakeWalletService();
  const former = openWallet();
  await former.connect();
  service.logout.mockRejectedValueOnce(new Error('offline'));
  await former.signOut();
  expect(reports).toEqual(['Failed to logout Privy user']);
  await expect(former.provider.request({ method: 'eth_accounts' })).rejects.toMatchObject({ code: 4900 });

  const registerAddress = jest.fn(async () => {});
  const next = openWallet({ zun: 8, isOnline: false, hasRegisteredAddress: false, registerAddress });
  service.logout.mockRejectedValueOnce(new Error('still offline'));
  await expect(next.connect()).rejects.toThrow('still offline');
  expect(next.state.get().address).toBeUndefined();

  expect(await next.connect()).toBe(walletAddressOf(8));
  await eventually(() =>
    expect(registerAddress.mock.calls).toEqual([[{ address: walletAddressOf(8), signature: '0x51' }]]),
  );
});

test('a wallet client stays on its chain, and a failed send is not repeated', async () => {
  const { answer, openWallet } = createFakeWalletService();
  const wallet = openWallet();
  const client = await wallet.createWalletClient(base);
  await wallet.createWalletClient(mainnet);

  answer.mockRejectedValue(Object.assign(new Error('Internal'), { code: -32603 }));
  await expect(client.sendTransaction({ to: address.toLowerCase() as never, value: 1n })).rejects.toThrow();
  expect(answer.mock.calls).toMatchObject([[{ method: 'eth_signTransaction', chainId: '0x2105' }]]);
});

test('the wallet stays connected while its login cannot be refreshed', async () => {
  const { service, openWallet } = createFakeWalletService();
  const wallet = openWallet();
  await wallet.connect();
  jest.spyOn(service, 'getCurrentUser').mockRejectedValueOnce(new Error('offline'));
  expect(await wallet.provider.request({ method: 'eth_requestAccounts' })).toEqual([address]);
  expect(service.logout).not.toHaveBeenCalled();
  expect(service.finishLogin).toHaveBeenCalledTimes(1);
});

test('a gas estimate is sent on in hex, also for a call that has its data as input', async () => {
  const { answer, openWallet } = createFakeWalletService();
  answer.mockResolvedValue(21_000n);
  const estimate = { method: 'eth_estimateGas', params: [{ input: '0xa9059cbb' }] };
  expect(await openWallet().provider.request(estimate)).toBe('0x5208');
  expect(answer.mock.calls).toMatchObject([[{ params: [{ data: '0xa9059cbb' }] }]]);
});

test("a node that doesn't answer for a transaction holds up only the next one on its chain", async () => {
  const { answer, broadcast, openWallet } = createFakeWalletService();
  const wallet = openWallet();
  const hash = keccak256(signedWithNonce(0));
  const slow = Promise.withResolvers<void>();
  const take = broadcast.getMockImplementation();
  broadcast.mockImplementation(async (signed, chainId) => {
    if (chainId === '0x2105') await slow.promise;
    return take?.(signed, chainId) ?? '0x';
  });
  const send = (chainId: number, transaction = {}) =>
    wallet.requestOnChain({ method: 'eth_sendTransaction', params: [transaction] }, chainId);

  const stuck = [send(8453), send(8453)];
  await eventually(() => expect(broadcast).toHaveBeenCalledTimes(1));
  expect(await wallet.provider.request({ method: 'personal_sign', params: ['Hello'] })).toBe('0x51');
  expect(await send(1)).toBe(hash);
  // A replacement has its nonce already.
  stuck.push(send(8453, { nonce: '0x0' }));
  await eventually(() => expect(broadcast).toHaveBeenCalledTimes(3));
  expect(answer.mock.calls.map(([{ method, chainId }]) => [method, chainId])).toEqual([
    ['eth_signTransaction', '0x2105'],
    ['personal_sign', '0x2105'],
    ['eth_signTransaction', '0x1'],
    ['eth_signTransaction', '0x2105'],
  ]);

  slow.resolve();
  expect(await Promise.all(stuck)).toEqual([hash, keccak256(signedWithNonce(1)), hash]);
});

test("a transaction doesn't replace the last one, which another node may not have counted", async () => {
  const { broadcast, nextNonces, openWallet } = createFakeWalletService();
  const { request } = openWallet().provider;
  await request({ method: 'eth_sendTransaction', params: [{}] });
  nextNonces['0xa'] = 0;
  const signed = await request({ method: 'eth_signTransaction', params: [{}] });
  expect(signed).toBe(signedWithNonce(1));
  expect(broadcast.mock.calls.map(([sent]) => sent)).toEqual([signedWithNonce(0), signedWithNonce(0)]);
});

test('what was confirmed before the app fell asleep does not go out when it wakes', async () => {
  const { answer, broadcast, service, openWallet } = createFakeWalletService();
  const client = await openWallet().createWalletClient(base);
  const send = () => client.sendTransaction({ to: address.toLowerCase() as never });
  const { now } = Date;
  const sleep = () => jest.spyOn(Date, 'now').mockImplementation(() => now() + 3_600_000);
  answer.mockImplementationOnce(async () => {
    sleep();
    return signedWithNonce(0);
  });
  await expect(send()).rejects.toThrow("wasn't sent");
  jest.restoreAllMocks();

  const { getCurrentUser } = service;
  jest.spyOn(service, 'getCurrentUser').mockImplementationOnce(async () => {
    sleep();
    return getCurrentUser();
  });
  await expect(send()).rejects.toThrow("wasn't sent");
  expect(broadcast).not.toHaveBeenCalled();
  expect(await send()).toBe(keccak256(signedWithNonce(0)));
  jest.restoreAllMocks();
});

test('a transaction does not wait behind one whose nonce lies far ahead', async () => {
  const { nextNonces, openWallet } = createFakeWalletService();
  const { request } = openWallet().provider;
  await request({ method: 'eth_sendTransaction', params: [{ nonce: '0x3e8' }] });
  nextNonces['0xa'] = 0;
  expect(await request({ method: 'eth_signTransaction', params: [{}] })).toBe(signedWithNonce(0));
});

test("a build that is not local and lacks the vendor's keys has no embedded wallet", async () => {
  expect(isEmbeddedWalletAvailable).toBe(false);
  await expect(loadWalletService(jest.fn(), jest.fn())).rejects.toThrow('not available in this build');
});
