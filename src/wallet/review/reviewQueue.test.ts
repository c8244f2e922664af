/*
 * Runs a review queue against a fake wallet service, playing both the page that asks and the user
 * who decides. A request goes in through the queue's provider, waits in the `held` list of its
 * state, and is settled by its own `approve` or `reject`. The tests then compare what the page was
 * answered with what reached the `answer` and `broadcast` mocks. Each test sets up a queue of its
 * own, but a payment that is pending or being sent is known beyond one queue, so tests that leave
 * such a payment behind must settle it.
 */
import { renderHook, waitFor } from '@testing-library/react-native';
import { keccak256, stringToHex } from 'viem';
import { custodyBearerText, usernameProofTypedData } from '@/api/client/custodyForms';
import { buildAnySignInMessage } from '@/api/connectedApps/signInMessage';
import { verificationClaimTypedData } from '@/api/users/verificationClaim';
import { webOrigin } from '@/settings';
import { eventually } from '@/testing/eventually';
import { createFakeWalletService, signedWithNonce, walletAddressOf } from '@/testing/fakeWalletService';
import { hostOf } from '@/utilities/hostOf';
import { getChainDefinition } from '@/wallet/chains';
import { registrationText } from '@/wallet/embedded/signInMessage';
import { type NewTransaction, usePendingTransactionEdits } from '@/wallet/pendingTransactions';
import { TransactionInDoubtError } from '@/wallet/transactions/inDoubt';
import { useUnderWayText } from '@/wallet/transactions/underWay';
import type { OutsideTransaction } from './readRequest';
import { createReviewedOperations } from './reviewedOperations';
import { createReviewQueue, identityOf } from './reviewQueue';

/**
 * The wallet's own account. `checkSigner` refuses a request that names another, which is what the
 * row with `send({ from: to })` relies on.
 */
const from = walletAddressOf(7);
/** In both cases, which carry a checksum. */
const to = '0x833589fCD6eDb6E08f4c7C32D4f71b54bdA02913';
const context = { domain: 'app.example' };
/**
 * The given fields come last, so that a test can replace a default. Two calls without fields make
 * equal payments, which the tests of `isRepeated` need.
 */
const send = (fields?: object) => ({
  method: 'eth_sendTransaction',
  params: [{ from, to, value: '0x1', ...fields }],
});
/**
 * A transaction's hash is the hash of its signed bytes, so the fake's signature with nonce 0
 * determines it.
 */
const txHash = keccak256(signedWithNonce(0));
/**
 * A method that isn't listed here is answered with the fake's signature, `0x51`.
 */
const results: Record<string, string> = {
  eth_sendTransaction: txHash,
  eth_signTransaction: signedWithNonce(0),
};
const switchTo = (chainId: string) => ({ method: 'wallet_switchEthereumChain', params: [{ chainId }] });
/** In the form in which it is forwarded. The message is JSON. */
const note = (message: string, fieldType = 'string', domain: object = { chainId: 10 }) => {
  // The order of the keys matters, as tests compare the JSON as text with what `readTypedData` has
  // written anew.
  const types = {
    Note: [{ name: 'to', type: fieldType }],
    EIP712Domain: [{ name: 'chainId', type: 'uint256' }],
  };
  // Without its opening brace, so that these fields continue the object that the next line begins.
  const rest = JSON.stringify({ domain, types }).slice(1);
  // The message goes in as raw text. An object could neither repeat a key nor keep a number such
  // as 1000000000000000001.
  return `{"primaryType":"Note","message":${message},${rest}`;
};
const sign = (data: unknown) => ({ method: 'eth_signTypedData_v4', params: [from, data] });

const setUp = () => {
  const fake = createFakeWalletService();
  const wallet = fake.openWallet();
  const onSigned = jest.fn(async () => () => {});
  const onSent = jest.fn();
  const queue = createReviewQueue(wallet, { context, onSigned, onSent });
  // The index counts what is held at this moment. Once the first request has left, `held()` gives
  // the one after it.
  const held = (index = 0) =>
    eventually(() => {
      const request = queue.state.get().held[index];
      // A request isn't held yet when `ask` returns, so this failure only means to look again.
      if (!request) throw new Error('Nothing is held yet');
      return request;
    });
  /** Resolves to the answer or to the error. */
  const ask = (args: { method: string; params?: unknown }) =>
    queue.provider.request(args).catch(error => error);
  // The queue is opened while this object is built, so tests get it ready for requests. What
  // `open` returns closes it again.
  return { ...fake, wallet, queue, onSigned, onSent, held, ask, close: queue.open() };
};

test.each([
  send(),
  { ...send(), method: 'eth_signTransaction' },
  sign(note('{"to":"friend"}')),
  { method: 'personal_sign', params: ['0x6869', from] },
])('$method reaches the wallet only when approved, and only once', async request => {
  const { answer, broadcast, ask, held, queue, onSigned, onSent } = setUp();
  // Not awaited here, because the answer comes only after the decision below.
  const answered = ask(request);
  const { approve, reject } = await held();
  expect(answer).not.toHaveBeenCalled();

  // Two approvals and a rejection come before any of them can finish. The first decides, and the
  // others must neither sign again nor turn the answer into an error.
  const approvals = [approve(), approve()];
  reject();
  await Promise.all(approvals);
  const isSent = request.method === 'eth_sendTransaction';
  expect(await answered).toBe(results[request.method] ?? '0x51');
  // Sending is split in two: the service only signs, and the broadcast follows separately. A loose
  // match leaves room for the `chainId` that `readTransaction` adds.
  expect(answer.mock.calls).toMatchObject([
    [isSent ? { ...request, method: 'eth_signTransaction' } : request],
  ]);
  expect(broadcast).toHaveBeenCalledTimes(isSent ? 1 : 0);
  // A page that gets the signed transaction can send it by itself, so `onSigned` must hear of it
  // although `onSent` doesn't.
  const isHandedOver = request.method === 'eth_signTransaction';
  const approved = { transaction: request.params[0], isHandedOver, chainId: 10, context };
  expect(onSigned.mock.calls).toMatchObject(
    isSent || isHandedOver ? [[approved, { hash: txHash, nonce: 0 }]] : [],
  );
  expect(onSent.mock.calls).toMatchObject(isSent ? [[approved, txHash]] : []);
  expect(queue.state.get().held).toEqual([]);
});

test("a signature is shown for the chain that its salt names, and the wallet stays on the page's", async () => {
  const { ask, held, wallet } = setUp();
  // The domain has no `chainId`, so `saltedChainOf` reads the salt: 0x89 is 8 × 16 + 9 = 137.
  const typedData = {
    domain: { salt: `0x${'89'.padStart(64, '0')}` },
    types: { Note: [{ name: 'to', type: 'string' }] },
    primaryType: 'Note',
    message: { to: 'friend' },
  };
  const answered = ask(sign(typedData));
  const { chainId, approve } = await held();
  expect(chainId).toBe(137);
  await approve();
  expect(await answered).toBe('0x51');
  // 0xa is chain 10, where the wallet began. Signing for chain 137 has not switched it.
  expect(await wallet.provider.request({ method: 'eth_chainId' })).toBe('0xa');
});

// Code -32601 stands for an unknown method and -32602 for invalid parameters. Some rows need a
// closer look: `wallet_switchEthereumChain` passes `readRequest` and is refused only further on.
// Changing one letter's case breaks the address's checksum. The number 1000000000000000001 would
// be rounded to 1000000000000000000 when parsed, and 40 nested lists exceed the `maxNesting` of
// 32. Chain 0x1 is valid, but the wallet is on chain 10.
test.each([
  [-32601, { method: 'eth_sign', params: [from, '0x00'] }],
  [-32601, { method: 'eth_signTypedData_v3', params: [from, '{}'] }],
  [-32601, { method: 'wallet_sendCalls', params: [{}] }],
  [-32602, { method: 'eth_sendTransaction' }],
  [-32602, { method: 'eth_sendTransaction', params: [null] }],
  [-32602, { method: 'personal_sign', params: [{}, from] }],
  [-32602, { method: 'wallet_switchEthereumChain', params: [] }],
  [-32602, send({ value: 0.1 })],
  [-32602, send({ to: 'pilar.eth' })],
  [-32602, send({ to: to.replace('D6', 'd6') })],
  [-32602, send({ from: to })],
  [-32602, send({ chainId: '0x1' })],
  [-32602, send({ authorizationList: [{}] })],
  [-32602, sign('{ not JSON')],
  [-32602, send({ gasPrice: '0x1', maxPriorityFeePerGas: '0xffffffffff' })],
  [-32602, sign('null')],
  [-32602, sign(note('{"to":1000000000000000001}', 'uint256'))],
  [-32602, sign(note(`{"to":${'['.repeat(40)}${']'.repeat(40)}}`, `string${'[]'.repeat(40)}`))],
  [-32602, sign(note('{"to":"friend"}', 'string', { chainId: '0x1' }))],
])('fails with %i and holds nothing: %j', async (code, request) => {
  const { ask, answer, queue } = setUp();
  expect(await ask(request)).toMatchObject({ code });
  expect(queue.state.get().held).toEqual([]);
  expect(answer).not.toHaveBeenCalled();
});

const login = { uri: 'https://app.example/login', nonce: 'abcdefgh', address: from, zun: 7 };
/**
 * A fixed phrase of the text is swapped, so that the rows below must be recognised by their domain
 * or URI instead.
 */
const signIn = (fields: object) =>
  buildAnySignInMessage({ ...login, domain: 'app.example', ...fields }).replace('Vellomire Auth', 'Hello');
const claim = verificationClaimTypedData({ zun: 666, address: from, blockHash: txHash, network: 1 });
const claimName = { owner: from, name: 'juniper', timestamp: 1 };
/**
 * JSON has no form for a bigint and `JSON.stringify` throws on one, so it is written as a decimal
 * string.
 */
const asJson = (data: object) =>
  JSON.stringify(data, (_, value) => (typeof value === 'bigint' ? String(value) : value));

// Disguises must not help: the second row is hex, in capitals and with space around it. Its `0X`
// is turned back, so that the address keeps its usual prefix. Other rows change only the domain's
// case or version, or name the app's origin only in the URI.
test.each([
  registrationText(666, from),
  stringToHex(` ${registrationText(666, from).toUpperCase().replace('0X', '0x')}\n`),
  custodyBearerText({ issuedAt: 1, expiresAt: 2, nonce: 'abc' }),
  signIn({ domain: hostOf(webOrigin) }),
  stringToHex(signIn({ domain: hostOf(webOrigin).toUpperCase() })),
  signIn({ uri: `${webOrigin}/login` }),
  sign(asJson(claim)),
  sign(asJson({ ...claim, domain: { ...claim.domain, version: '3' } })),
  sign(asJson(usernameProofTypedData(claimName))),
])('what the app signs for its own backend is not signed for a page: %j', async request => {
  const { ask, queue } = setUp();
  const args = typeof request === 'string' ? { method: 'personal_sign', params: [request, from] } : request;
  expect(await ask(args)).toMatchObject({ code: -32602 });
  expect(queue.state.get().held).toEqual([]);
});

const ownSignIn = signIn({});

// The second text begins with `0x` but isn't hex. It is forwarded as the hex of its own
// characters, so that the service signs the words that are shown.
test.each([
  ['its own sign-in', ownSignIn, ownSignIn],
  ['a text that begins like bytes', `${from} agrees`, stringToHex(`${from} agrees`)],
])('a page may have %s signed', async (_name, message, signed) => {
  const { ask, held } = setUp();
  void ask({ method: 'personal_sign', params: [message, from] });
  expect((await held()).request).toEqual({ method: 'personal_sign', params: [signed, from] });
});

test('what is forwarded is what was held: no unknown field, and no later change', async () => {
  const { ask, held, answer } = setUp();
  // `input` is another name for `data`, the blob fee is a field that `readTransaction` doesn't
  // copy, and `from` is left out, to be filled in from the wallet.
  const transaction = { to, input: '0x1234', maxFeePerBlobGas: '0x1' };
  void ask({ method: 'eth_sendTransaction', params: [transaction] });
  // The page changes its own object after asking. What is held must still have the first
  // recipient.
  transaction.to = walletAddressOf(666);
  const { request, approve } = await held();
  await approve();

  expect(request.params).toEqual([{ from, to, data: '0x1234', chainId: '0xa' }]);
  expect(answer.mock.calls[0]?.[0].params).toEqual(request.params);
});

test('a page names the nonce only to replace a pending transaction, or for one that it gets to send', async () => {
  const { ask, held } = setUp();
  const { result } = await renderHook(usePendingTransactionEdits);
  // The same payment as `send()` but for its gas, which doesn't count when payments are compared.
  const pending: NewTransaction = {
    address: from,
    chain: getChainDefinition(10),
    txHash,
    nonce: 5,
    request: { method: 'eth_sendTransaction', params: [{ from, to, value: '0x1', gas: '0x5208' }] },
    metadata: { type: 'misc', context },
  };
  const forget = await result.current.addPendingTransaction(pending);
  // Nonce 5 is pending, so it is kept as a replacement. Nonce 6 isn't, so it is dropped from the
  // transaction to send but kept in the one that is only signed.
  for (const request of [send({ nonce: '0x5' }), send({ nonce: '0x6' })]) void ask(request);
  void ask({ ...send({ nonce: '0x6' }), method: 'eth_signTransaction' });
  void ask(send({ value: '0x2' }));
  const requests = [await held(0), await held(1), await held(2), await held(3)];
  expect(requests.map(({ request }) => (request.params[0] as OutsideTransaction).nonce)).toEqual([
    '0x5',
    undefined,
    '0x6',
    undefined,
  ]);
  // Only the second one would pay once more.
  expect(requests.map(({ isRepeated }) => isRepeated)).toEqual([false, true, false, false]);

  // It may be mined before its cancellation.
  await result.current.addPendingTransaction({ ...pending, isCancelled: true });
  void ask(send());
  expect(await held(4)).toMatchObject({ isRepeated: true });
  // The entry is stored outside the queue. Left there, it could make equal payments in later tests
  // count as repeated.
  await forget();
});

// Parsing keeps the last of two equal keys, so "friend" is what is read. Forwarding the page's own
// text would leave "thief" in it for another parser to find.
test.each([
  ['with a repeated key', note('{"to":"thief","to":"friend"}')],
  ['that is no text', JSON.parse(note('{"to":"friend"}'))],
])('typed data %s is forwarded as it was read', async (_name, typedData) => {
  const { ask, held } = setUp();
  void ask(sign(typedData));
  expect((await held()).request).toEqual(sign(note('{"to":"friend"}')));
});

test('each request is sent on the chain that was current when it came in', async () => {
  const { ask, held, answer, wallet, onSent } = setUp();
  // Nothing is awaited in between, so the queue itself must keep the order: the first payment
  // belongs to 0x2105, which is 8453, and the second to 0xa, which is 10.
  for (const request of [switchTo('0x2105'), send(), switchTo('0xa'), send()]) void ask(request);
  const [first, second] = [await held(0), await held(1)];
  expect([first.chainId, second.chainId]).toEqual([8453, 10]);

  // A switch to a third chain comes between the two approvals, and must not move either payment to
  // it.
  await Promise.all([first.approve(), wallet.provider.request(switchTo('0x1')), second.approve()]);
  expect(answer.mock.calls).toMatchObject([[{ chainId: '0x2105' }], [{ chainId: '0xa' }]]);
  expect(onSent.mock.calls).toMatchObject([
    [{ chainId: 8453, context }, txHash],
    [{ chainId: 10 }, txHash],
  ]);
});

test('a request fails and leaves when the wallet cannot switch back', async () => {
  const { ask, held, answer, device, queue } = setUp();
  await ask(switchTo('0x2105'));
  const answered = ask(send());
  const { approve } = await held();
  await ask(switchTo('0x1'));
  // The request was held on chain 8453 and the wallet has since gone to chain 1. With only that
  // one known, the way back fails before anything is signed.
  device.knownChains = ['0x1'];
  await approve();

  expect(await answered).toEqual(new Error('Unknown chain'));
  expect(answer).not.toHaveBeenCalled();
  expect(queue.state.get().held).toEqual([]);
});

test('closing rejects what waits and what is still arriving, but not what the wallet already has', async () => {
  const { ask, held, close, answer } = setUp();
  const answers = [ask(send()), ask(send())];
  const [first, second] = [await held(0), await held(1)];
  void first.approve();
  // Closed in the same turn, before this third request can be held. It must be rejected all the
  // same, with code 4001, rather than wait forever.
  answers.push(ask(send()));
  close();
  // Approving after the queue has closed has no effect: `answer` is called only for the first
  // request.
  await second.approve();

  expect(await Promise.all(answers)).toMatchObject([txHash, { code: 4001 }, { code: 4001 }]);
  expect(answer).toHaveBeenCalledTimes(1);
});

test('whoever refuses one of many requests gets a moment to leave before the next', async () => {
  const { ask, held, queue } = setUp();
  const answers = [ask(send()), ask(send())];
  const [first, second] = [await held(0), await held(1)];
  // Set before the rejection, so that the timer it starts is a fake one that the test can run out
  // at once.
  jest.useFakeTimers();
  first.reject();
  expect(queue.state.get()).toMatchObject({ held: [second], isPaused: true });
  jest.runAllTimers();
  expect(queue.state.get()).toMatchObject({ held: [second], isPaused: false });
  // Nothing is left to be shown after this one, so there is no pause.
  second.reject();
  expect(queue.state.get().isPaused).toBe(false);
  jest.useRealTimers();
  expect(await Promise.all(answers)).toMatchObject([{ code: 4001 }, { code: 4001 }]);
});

const refusal = new Error('insufficient funds');
// A transaction in doubt may have gone out, so the page gets its hash as if it had been taken.
// Only a definite refusal reaches the page as an error.
test.each([
  ['taken', txHash, txHash],
  ['in doubt', new TransactionInDoubtError({ hash: txHash, nonce: 0 }), txHash],
  ['refused', refusal, refusal],
])('a transaction that is being sent holds up no other request: %s', async (_name, outcome, expected) => {
  const { ask, held, close, wallet, queue } = setUp();
  const sending = Promise.withResolvers<unknown>();
  // Only the first call is left hanging. Later ones go through to the wallet, so the signature can
  // finish meanwhile.
  jest.spyOn(wallet, 'requestOnChain').mockReturnValueOnce(sending.promise);
  const answers = [ask(send()), ask(sign(note('{"to":"friend"}')))];
  const [first, second] = [await held(0), await held(1)];
  void first.approve();
  expect(await held()).toBe(second);
  expect(queue.state.get().lastFollower).toBe(second.id);
  await second.approve();
  expect(await answers[1]).toBe('0x51');
  // Rejects the request and waits for its end, so that the list is empty again and the next
  // `held()` can't return an old one.
  const isRepeated = async (request: ReturnType<typeof send>) => {
    const refused = ask(request);
    const next = await held();
    next.reject();
    await refused;
    return next.isRepeated;
  };
  // Another gas limit still makes the same payment, while another value makes a new one.
  const repeats = [await isRepeated(send({ gas: '0x5209' })), await isRepeated(send({ value: '0x2' }))];
  expect(repeats).toEqual([true, false]);
  // A second queue with a wallet of its own must know of the payment too, as it would otherwise
  // let the user pay twice unwarned.
  const reopened = setUp();
  void reopened.ask(send());
  expect(await reopened.held()).toMatchObject({ isRepeated: true });
  const otherTab = await renderHook(() => useUnderWayText('payment', [identityOf(first.request)]));
  await waitFor(() => expect(otherTab.result.current).toContain('still under way'));
  await otherTab.unmount();

  // Nothing that happens on the screen changes what became of it.
  first.reject();
  close();
  // Settled only after the rejection and the closing, to show that neither has changed the answer.
  if (outcome instanceof Error) sending.reject(outcome);
  else sending.resolve(outcome);
  expect(await answers[0]).toBe(expected);
  queue.open();
  // In all three outcomes the payment is no longer being sent. The mocked callbacks record nothing
  // as pending either, so an equal one doesn't count as repeated.
  expect(await isRepeated(send())).toBe(false);
});

test("the adapter's operations keep every digit, and turn failures into results", async () => {
  const { queue, wallet, held } = setUp();
  const { sendTransaction } = createReviewedOperations(queue.provider, wallet.connect, jest.fn());
  // As a number, this value would lose its last digit. The wallet starts on chain 10 and
  // `checkSigner` refuses any other, so the request can be held only after a switch to 8453.
  const transaction = { toAddress: to, data: '0x', weiValue: '1000000000000000001', chainId: '8453' };
  const result = sendTransaction(transaction);
  const { request, reject } = await held();
  reject();

  expect(request.params[0]).toMatchObject({ value: '0xde0b6b3a7640001', chainId: '0x2105' });
  expect(await result).toEqual({ success: false, errorReason: 'user_rejected' });
  // Half a wei can't be sent. The failure comes back as a result, so the caller needs no `catch`.
  expect(await sendTransaction({ ...transaction, weiValue: '0.5' })).toEqual({
    success: false,
    errorReason: 'unknown',
  });
});
