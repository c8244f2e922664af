/*
 * Runs the outside wallet adapter against a fake protocol client, so that connects, sends,
 * signatures and retries can be checked without a wallet app. setUp builds a new adapter around a
 * fake provider and a fake makeRequest. The tests then look at which calls reach those two, and
 * often at which ones must not. Leaving the app and coming back is played through a mocked
 * AppState.
 */
import { AppState, type AppStateStatus } from 'react-native';
import { stringToHex } from 'viem';
import { custodyBearerText } from '@/api/client/custodyForms';
import { verificationDomain } from '@/api/users/verificationClaim';
import { webOrigin } from '@/settings';
import { disownLeftovers, noteLeftover } from '@/storage/leftovers';
import { storage } from '@/storage/syncStorage';
import { hostOf } from '@/utilities/hostOf';
import type { RequestArguments, WalletConfig } from '@/wallet/adapter';
import { WALLET_CONFIGS } from '@/wallet/configs';
import { createEmitter } from '@/wallet/emitter';
import { createOutsideWallet } from './createOutsideWallet';
import type { ActionResult, ProtocolClient } from './protocol';

const address = '0x00000000000000000000000000000000000000a1';
const transaction = { toAddress: '0xb2', weiValue: '5', data: '0x', chainId: '8453' };
const providerSend = { method: 'eth_sendTransaction', params: [{ from: address, to: '0xb2' }] };
const typedData = { types: { Note: [] }, primaryType: 'Note', message: {} };
const hash = { result: '"0x99"' };

/**
 * Holds the listeners that unlessAbandoned registers, so that a test can send the app to the
 * background and back. The mocked remove takes a listener out again, so a connect that has settled
 * hears no further change.
 */
const appStateListeners = new Set<(state: AppStateStatus) => void>();
jest.spyOn(AppState, 'addEventListener').mockImplementation((_type, listener) => {
  appStateListeners.add(listener);
  return { remove: () => appStateListeners.delete(listener) };
});
// Puts real timers back even when the test with fake ones fails halfway.
afterEach(() => jest.useRealTimers());

const setUp = ({ isInstalled = true } = {}) => {
  const { emit, on } = createEmitter();
  const provider = {
    on,
    chainId: '0x1',
    connected: false,
    selectedAddress: undefined as string | undefined,
    request: jest.fn(async (_args: RequestArguments): Promise<unknown> => {
      // Here a request of any method counts as a connect. resolveAccount reads these two fields,
      // so later operations find an account and don't ask for one again.
      Object.assign(provider, { connected: true, selectedAddress: address });
      return [address];
    }),
    disconnect: jest.fn(() => emit('disconnect')),
  };
  // Answers with one hash whatever is asked. A test that needs a batch, a refusal or a rejection
  // sets its own answer.
  const makeRequest = jest.fn<Promise<ActionResult[]>, Parameters<ProtocolClient['makeRequest']>>(
    async () => [hash],
  );
  const { operations: wallet, state } = createOutsideWallet({
    openProtocolClient: async () => ({ provider, makeRequest }),
    isWalletAppInstalled: async () => isInstalled,
  });
  wallet.initialize(WALLET_CONFIGS.coinbase);
  const methods = () => provider.request.mock.calls.map(([{ method }]) => method);
  return { wallet, state, provider, makeRequest, methods };
};

test('concurrent connects open the wallet app once, and a disconnect forgets the address', async () => {
  const { wallet, state, methods } = setUp();
  expect(await Promise.all([wallet.connect(), wallet.connect()])).toEqual([address, address]);
  expect(methods()).toEqual(['eth_requestAccounts']);
  expect(state.get().address).toBe(address);
  await wallet.disconnect();
  // The adapter's disconnect doesn't clear the address itself: the fake emits 'disconnect', and
  // the listener that follow registered does it.
  expect(state.get().address).toBeUndefined();
});

test('a former account is disconnected before the next one connects, however late, and never after', async () => {
  noteLeftover('outside-wallet');
  disownLeftovers();
  const { wallet, provider, methods } = setUp();
  // The first removal fails, so opening the client fails too and getClient forgets that attempt.
  // The second connect opens it anew, disconnects the former account and only then asks for one,
  // which makes two disconnects.
  provider.disconnect.mockImplementationOnce(() => {
    throw new Error('Not now');
  });
  await expect(wallet.connect()).rejects.toThrow('Not now');
  expect(methods()).toEqual([]);
  expect(await wallet.connect()).toBe(address);
  expect(provider.disconnect).toHaveBeenCalledTimes(2);

  // The successful removal has used up the leftover, so another adapter keeps its session.
  const next = setUp();
  await next.wallet.connect();
  expect(next.provider.disconnect).not.toHaveBeenCalled();
});

test('an unanswered connect is given up once the app has been in front for five seconds', async () => {
  jest.useFakeTimers();
  const { wallet, provider } = setUp();
  provider.request.mockReturnValueOnce(new Promise(() => {}));
  const onFailure = jest.fn();
  wallet.connect().catch(onFailure);
  const stay = async (state: AppStateStatus, duration: number) => {
    for (const listener of appStateListeners) listener(state);
    await jest.advanceTimersByTimeAsync(duration);
  };

  // Only unbroken time in front counts. The timer that starts with 'active' has run 4000 of its
  // 5000 ms when the next 'background' clears it, and the last 'active' starts it from zero.
  await stay('background', 60_000);
  await stay('active', 4000);
  await stay('background', 60_000);
  expect(onFailure).not.toHaveBeenCalled();
  await stay('active', 5000);
  expect(onFailure.mock.calls).toMatchObject([[{ code: 4001 }]]);
  // The failed attempt has cleared the pending connect, so this one asks again instead of
  // returning the old rejection.
  expect(await wallet.connect()).toBe(address);
  jest.useRealTimers();
});

test('a send names its chain, and a chain that the wallet app lacks is added once', async () => {
  const { wallet, makeRequest, methods } = setUp();
  expect(await wallet.sendTransaction(transaction)).toEqual({ success: true, transactionHash: '0x99' });
  // The params keep the chain id as it was given, '8453', while the account carries it as the
  // number 8453.
  expect(makeRequest).toHaveBeenCalledWith(
    [{ method: 'eth_sendTransaction', params: { fromAddress: address, ...transaction }, optional: false }],
    { chain: 'eth', networkId: 8453, address },
  );

  await wallet.sendTransaction({ ...transaction, chainId: 2741 });
  // 0xab5 is 2741 in hex, so this send finds the chain that the previous one added and stored.
  await wallet.sendTransaction({ ...transaction, chainId: '0xab5' });
  expect(methods()).toEqual(['eth_requestAccounts', 'wallet_addEthereumChain']);
  expect(storage.getString('mwp-provider.custom-networks.coinbase')).toBe('2741');
  // No RPC URL is found for chain 5, so prepareChain throws before it asks the wallet app to add
  // anything.
  await expect(wallet.sendTransaction({ ...transaction, chainId: 5 })).rejects.toThrow(
    'RPC for chainId 5 not found',
  );
});

test('each wallet app is told of the chains that only the other one knows', async () => {
  const chainsOf = async (config: WalletConfig, chainIds: number[]) => {
    const { wallet, provider } = setUp();
    wallet.initialize(config);
    await wallet.connect();
    for (const id of chainIds)
      await wallet.provider.request({
        method: 'wallet_switchEthereumChain',
        params: [{ chainId: `0x${id.toString(16)}` }],
      });
    // The adapter answers the switch itself, so what gets through is wallet_addEthereumChain. The
    // slice drops the eth_requestAccounts of the connect.
    return provider.request.mock.calls.slice(1).map(([{ params }]) => (params as [object])[0]);
  };
  expect(await chainsOf(WALLET_CONFIGS.coinbase, [57073, 81457, 33139, 1996, 1625, 80094])).toMatchObject([
    { chainName: 'Ink', nativeCurrency: { symbol: 'ETH' } },
    { chainName: 'Blast' },
    { chainName: 'ApeChain', nativeCurrency: { symbol: 'APE' } },
    { chainName: 'Sanko' },
    { chainName: 'Gravity Alpha' },
    { chainName: 'Berachain' },
  ]);
  expect(await chainsOf(WALLET_CONFIGS.rainbow, [250, 7000])).toMatchObject([
    { chainName: 'Fantom', rpcUrls: ['https://250.rpc.thirdweb.com'] },
    { chainName: 'ZetaChain' },
  ]);
});

// The first answer of the batch belongs to the chain switch and parses to null. Were it read
// instead of the second, each of these cases would end as a failure with reason 'unknown'.
test.each([
  [{ result: '"0x51"' }, { success: true, signature: '0x51' }],
  [{ errorCode: 4001 }, { success: false, errorReason: 'user_rejected' }],
  [{ errorCode: 1 }, { success: false, errorReason: 'unknown' }],
])('typed data is decided by the second answer of its batch: %j', async (answer, result) => {
  const { wallet, makeRequest } = setUp();
  makeRequest.mockResolvedValue([{ result: 'null' }, answer]);
  expect(await wallet.signTypedDataV4(10, typedData)).toEqual(result);
});

test.each([
  `${hostOf(webOrigin)} wants you to sign in with your Ethereum account:`,
  custodyBearerText({ issuedAt: 1, expiresAt: 2, nonce: 'abc' }),
])('a page gets nothing signed that means something to the app’s own backend: %j', async message => {
  const { wallet, methods } = setUp();
  await wallet.connect();
  const sign = (text: string) =>
    wallet.provider.request({ method: 'personal_sign', params: [text, address] });
  // The hex form holds the same bytes as the text, so it has to be refused as well.
  for (const form of [message, stringToHex(message)])
    await expect(sign(form)).rejects.toMatchObject({ code: -32602 });
  expect(methods()).toEqual(['eth_requestAccounts']);
});

test('nor typed data that gives the wallet to somebody else', async () => {
  const { wallet, makeRequest, methods } = setUp();
  await wallet.connect();
  // Only the domain sets this apart from the typed data that is signed in an earlier test.
  const claim = { ...typedData, domain: verificationDomain };
  // The provider gets typed data as JSON text, signTypedDataV4 as an object. Both ways lead
  // through checkSignature.
  const asked = wallet.provider.request({
    method: 'eth_signTypedData_v4',
    params: [address, JSON.stringify(claim)],
  });
  await expect(asked).rejects.toMatchObject({ code: -32602 });
  await expect(wallet.signTypedDataV4(10, claim)).rejects.toMatchObject({ code: -32602 });
  expect(methods()).toEqual(['eth_requestAccounts']);
  expect(makeRequest).not.toHaveBeenCalled();
});

test('a message of hex digits is signed as the text that it is', async () => {
  const { wallet, provider } = setUp();
  await wallet.provider.request({ method: 'personal_sign', params: ['6869', address] });
  // Each digit is a character of its own: 6, 8, 6, 9 become the bytes 36, 38, 36, 39. Taken for
  // bytes, 6869 would be signed as "hi".
  expect(provider.request).toHaveBeenCalledWith({ method: 'personal_sign', params: ['0x36383639', address] });
});

test('nothing is opened when the wallet app is not installed', async () => {
  const { wallet, methods } = setUp({ isInstalled: false });
  expect(await wallet.sendTransaction(transaction)).toBe('wallet-not-installed');
  expect(await wallet.personalSign('hello')).toBe('wallet-not-installed');
  expect(methods()).toEqual([]);
});

test('a lost session leads to one fresh connect and one more try', async () => {
  const { wallet, makeRequest, methods } = setUp();
  await wallet.connect();
  makeRequest.mockRejectedValue(new Error('Session not found'));
  await expect(wallet.sendTransaction(transaction)).rejects.toThrow('Session not found');
  // sendTransaction passes the raw error on, while the provider turns the same message into code
  // 4900.
  await expect(wallet.provider.request(providerSend)).rejects.toMatchObject({ code: 4900 });
  // Each of the two sends tries twice and connects once in between: four tries, and three connects
  // with the one at the top.
  expect(makeRequest).toHaveBeenCalledTimes(4);
  expect(methods()).toHaveLength(3);
});

test('a page gets its signature although the last connect was left unanswered', async () => {
  const { wallet, provider, methods } = setUp();
  // walletError turns code 4100 into 4900, which is what makes the provider connect and repeat the
  // request.
  provider.request.mockRejectedValueOnce(Object.assign(new Error('Not authorized'), { code: 4100 }));
  await wallet.provider.request({ method: 'personal_sign', params: ['Hello', address] });
  expect(methods()).toEqual(['personal_sign', 'eth_requestAccounts', 'personal_sign']);
});

// A refusal is known by its code or else by its words, in upper or lower case: code 7 with
// "DENIED" ends as 4001. Another failure gets code 1000 and keeps its message.
test.each([
  [{ errorCode: 7, errorMessage: 'User DENIED it' }, { code: 4001 }],
  [{ errorCode: 4001 }, { code: 4001 }],
  [
    { errorCode: 7, errorMessage: 'Out of gas' },
    { code: 1000, message: 'Out of gas' },
  ],
])("the provider's send turns %j into %j", async (answer, error) => {
  const { wallet, makeRequest } = setUp();
  // Makes 10 the adapter's chain. providerSend names neither chain nor value, so the send falls
  // back to this chain and to '0x0'.
  await wallet.provider.request({ method: 'wallet_switchEthereumChain', params: [{ chainId: '0xa' }] });
  makeRequest.mockResolvedValue([answer]);
  await expect(wallet.provider.request(providerSend)).rejects.toMatchObject(error);
  expect(makeRequest.mock.calls).toMatchObject([
    [[{ params: { weiValue: '0x0', chainId: '0xa' } }], { chain: '0xa', networkId: 10, address }],
  ]);
});
