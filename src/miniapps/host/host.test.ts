/*
 * Drives the bridge, the host object and the wallet provider from a fake page and watches Jest
 * mocks in place of the screen, the wallet and the chain. openPage wires one page; a test posts
 * messages to it, waits for replies among the recorded deliveries and looks at which mocks ran.
 * Limits, pauses and the single question about adding start afresh with a page, but unreported
 * payments are remembered across pages. The payment tests therefore use different recipients, so
 * that none picks up another's result.
 */
import { runInNewContext } from 'node:vm';
import { EstimateGasExecutionError, HttpRequestError, RpcRequestError } from 'viem';
import type { FrameDetails } from '@/api/records/FrameDetails';
import { deliveryScript } from '@/platform/deliveryScript';
import type { PageDelivery, PageHandle } from '@/platform/pageViewProps';
import { showAlert } from '@/platform/showAlert';
import { eventually } from '@/testing/eventually';
import { userRejectedError } from '@/wallet/providerErrors';
import { createWebViewRpcEndpoint } from '../bridge/endpoint';
import { exposeToEndpoint } from '../bridge/exposeToEndpoint';
import { maxMessageSize } from '../bridge/parsePageMessage';
import { maxOpenCalls, type RpcReply } from '../bridge/rpc';
import { AddFrame } from '../formats/host';
import { buildHost, createHostSession, type HostInputs } from './buildHost';
import { miniAppContext } from './miniAppContext';
import { createPacing } from './pacing';
import { buildWalletProvider, type WalletAccess } from './walletRequests';

jest.mock('expo-crypto', () => ({ randomUUID: () => String(Math.random()) }));
// Shows nothing, so a test answers by calling onPress of a recorded button.
jest.mock('@/platform/showAlert', () => ({ showAlert: jest.fn() }));

const origin = 'https://www.tidepool.test';
const url = `${origin}/play`;
const frame: FrameDetails = { domain: 'www.tidepool.test', name: 'Tidepool', homeUrl: origin };

/** The real bridge and host object, between a fake page and fake effects. */
const openPage = (overrides: Partial<HostInputs> = {}, access: Partial<WalletAccess> = {}) => {
  // Replies and events land in this one list, in the order sent; the sent helper below separates
  // them by the type of their DOM event.
  const deliveries: PageDelivery[] = [];
  // Setting current to null plays a page that is gone, to which nothing can be delivered.
  const view: { current: PageHandle | null } = {
    current: { reload: () => {}, send: sent => deliveries.push(sent) },
  };
  const endpoint = createWebViewRpcEndpoint(view, origin);
  // One set of mocks serves the host inputs, the screen and the wallet, so usedEffects can look at
  // all of them at once. The default answers "wallet" and "chain" show which side handled a
  // request, and confirmAdd refuses unless a test overrides it.
  const effects = {
    close: jest.fn(),
    hideSplash: jest.fn(),
    disableNativeGestures: jest.fn(),
    setPrimaryButton: jest.fn(),
    openUrl: jest.fn(),
    followChannel: jest.fn(async () => ({ followed: true })),
    viewProfile: jest.fn(async () => {}),
    confirmAdd: jest.fn(() => Promise.reject(new AddFrame.RejectedByUser())),
    signMessage: jest.fn(async () => '0xsigned'),
    request: jest.fn(async (): Promise<unknown> => 'wallet'),
    readChain: jest.fn(async () => 'chain'),
    track: jest.fn(),
  };
  const provider = { request: effects.request, on: () => {}, removeListener: () => {} };
  // The host and the wallet must share this object: a refusal in the wallet also holds back
  // openUrl.
  const pacing = createPacing();
  const pageLife = { isThere: true };
  const wallet = {
    ...effects,
    provider,
    pacing,
    domain: frame.domain,
    origin,
    account: ['0xa1', '0x2105'],
    isWalletApp: false,
    // The inner function reads isThere when it is asked, so a test can end the page while a wallet
    // request is still running.
    followPage: () => () => pageLife.isThere,
    ...access,
  };
  // Each page gets its own session, with splashEnd already resolved so that ready does not wait
  // 600 ms. The overrides come last and win over the defaults.
  const sdk = buildHost({
    ...effects,
    session: { ...createHostSession(), splashEnd: Promise.resolve() },
    pacing,
    url,
    emit: endpoint.emit,
    context: miniAppContext({ user: { zun: 7 }, location: { type: 'dev_preview' }, bottomInset: 0 }),
    custody: { address: `0x${'1'.repeat(40)}`, signMessage: effects.signMessage },
    screen: effects,
    wallet,
    getFrame: async () => frame,
    ...overrides,
  });
  // The wallet provider gets the same wallet object as the host, so both request members share its
  // pacing and mocks.
  exposeToEndpoint({ endpoint, sdk, frameOrigin: origin, ethProvider: buildWalletProvider(wallet) });

  const sent = (type: string) =>
    deliveries.filter(({ domEvent }) => domEvent?.type === type).map(({ domEvent }) => domEvent?.data);
  const replies = () => sent('VellomireFrameCallback') as RpcReply[];
  // Hands over a message without waiting for a reply. The sender's URL defaults to the launched
  // one, also when a test case leaves it undefined.
  const post = (data: unknown, from = url) => endpoint.onMessage({ url: from, data });
  let calls = 0;
  // Ids such as "call-1" cannot clash with the numeric ids of messages posted directly. The error
  // thrown inside tells eventually that the reply has not come yet.
  const call = (member: string, ...args: unknown[]) => {
    const id = `call-${++calls}`;
    post(JSON.stringify({ id, member, args }));
    return eventually(() => {
      const reply = replies().find(candidate => candidate.id === id);
      if (!reply) throw new Error(`No reply to ${member}`);
      return reply;
    });
  };
  // Names the mocks that were called at least once, so an empty list means that the page caused
  // nothing.
  const usedEffects = () =>
    Object.entries(effects).flatMap(([name, effect]) => (effect.mock.calls.length ? name : []));
  return {
    view,
    pageLife,
    pacing,
    effects,
    usedEffects,
    post,
    call,
    replies,
    events: () => sent('VellomireFrameEvent'),
  };
};

/**
 * The fixed id 1 lets a test expect an exact reply.
 */
const request = (member: unknown, ...args: unknown[]) => JSON.stringify({ id: 1, member, args });

const circular: Record<string, unknown> = { id: 1, member: 'close' };
// Makes the list contain the message itself, which JSON.stringify cannot write. It is posted as an
// object, not as text.
circular.args = [circular];
/** Small in memory, with 2^60 leaves when written out. */
const bomb = Array.from({ length: 60 }).reduce(inner => [inner, inner], 'leaf');

// Two outcomes are told apart. A message from another origin or without a usable id gets silence,
// as there is nobody to answer; one with a usable id gets a single error, so that its caller does
// not wait forever.
describe('a hostile message has no effect', () => {
  test.each<[string, unknown, from?: string]>([
    ['text that is not JSON', '{close'],
    ['null', 'null'],
    ['nothing', undefined],
    ['a list', '[{"id":1,"member":"close"}]'],
    ['no id', '{"member":"close"}'],
    ['an object as id', '{"id":{},"member":"close"}'],
    ['another origin', request('close'), 'https://attacker.test/'],
    ['a longer host', request('close'), `${origin}.attacker.test/`],
    ['the origin as user name', request('close'), `${origin}@attacker.test/`],
    ['another port', request('close'), `${origin}:8443/`],
    ['plain http', request('close'), 'http://www.tidepool.test/'],
    ['a sandboxed frame', request('close'), 'null'],
    ['a data URL', request('close'), 'data:text/html,'],
  ])('and no reply: %s', async (...[, data, from]) => {
    const page = openPage();
    page.post(data, from);
    // A valid call follows the bad message. Once its reply is there, an answer to the earlier
    // message would show up as a second one.
    await page.call('context');
    expect(page.replies()).toHaveLength(1);
    expect(page.usedEffects()).toEqual([]);
  });

  // The texts that are cut off cannot be parsed, yet their error must carry id 1, so the id has to
  // be found without parsing the whole message. Names that any object inherits, such as
  // "constructor", must not count as members. The cases for openUrl and the other actions fail in
  // their argument check, which runs before the action is counted or performed.
  test.each<[string, unknown]>([
    ...['constructor', '__proto__', 'toString', 'hasOwnProperty', 'close.call', 'custody'].map(
      (member): [string, unknown] => [`the member ${member}`, request(member, 'return 1')],
    ),
    ['a path as member', request(['close'])],
    ['arguments that are no list', '{"id":1,"member":"close","args":{"length":1e9}}'],
    ['a member in the prototype', '{"id":1,"__proto__":{"member":"close"}}'],
    ['an oversized text', request('close', 'x'.repeat(maxMessageSize))],
    ['unfinished nesting', `{"id":1,"member":"close","args":${'['.repeat(200_000)}`],
    ['a circular value', circular],
    ['a value that never ends', { id: 1, member: 'close', args: [bomb] }],
    ['a huge sparse list', { id: 1, member: 'close', args: new Array(2 ** 30) }],
    ['raw bytes', { id: 1, member: 'close', args: [new Uint8Array(8)] }],
    ['a big integer', { id: 1, member: 'close', args: [1n] }],
    ...[
      'javascript:alert(1)',
      ' JavaScript:alert(1)',
      'file:///etc/passwd',
      'intent://x',
      'mailto:a@b.test',
      'vellomire://x',
      '/~/settings',
    ].map((target): [string, unknown] => [`opening ${target}`, request('openUrl', target)]),
    ['a list as URL', request('openUrl', ['https://a.test'])],
    ['no channel', request('followChannel')],
    ['an object as channel key', request('followChannel', { key: {} })],
    ['a text as zun', request('viewProfile', { zun: '1&admin=1' })],
    ['a fraction as zun', request('viewProfile', { zun: 1.5 })],
    ['an object as button text', request('setPrimaryButton', { text: { type: 'div' } })],
    ['an endless button text', request('setPrimaryButton', { text: 'x'.repeat(100_000) })],
    ['a text as ready options', request('ready', 'now')],
    ['a nonce that adds a field', request('signIn', { nonce: 'abcdefgh\nResources:\n- vellomire://zun/1' })],
    [
      'a time that adds a field',
      request('signIn', { nonce: 'abcdefgh', notBefore: 'never\nRequest ID: 1x' }),
    ],
    ['a list as nonce', request('signIn', { nonce: ['abcdefgh'] })],
    ['a list as wallet method', request('ethProviderRequest', { method: ['eth_sendTransaction'] })],
    ['a batch of wallet requests', request('ethProviderRequestV2', [{ method: 'eth_sendTransaction' }])],
    ['a text as wallet params', request('ethProviderRequestV2', { method: 'personal_sign', params: 'x' })],
  ])('and gets one error: %s', async (_, data) => {
    const page = openPage();
    page.post(data);
    // Comparing the whole list also rules out a second reply to the same id.
    await eventually(() => expect(page.replies()).toEqual([{ id: 1, error: expect.any(Object) }]));
    expect(page.usedEffects()).toEqual([]);
  });
});

test('a flood is cut off, and each of its calls still gets one reply', async () => {
  // Holding the clock at 0 puts the whole flood into one second of the rate limit, however slow
  // the machine is.
  const now = jest.spyOn(Date, 'now').mockReturnValue(0);
  const page = openPage();
  const ids = Array.from({ length: 2000 }, (_, id) => id);
  for (const id of ids) {
    // Odd ids open a link and even ids read through the wallet, so each kind makes up 1000 of the
    // 2000 calls.
    const call =
      id % 2
        ? { member: 'openUrl', args: ['https://a.test'] }
        : { member: 'ethProviderRequestV2', args: [{ method: 'eth_call' }] };
    page.post({ id, ...call });
  }
  now.mockRestore();
  // Replies come in a different order than the calls, so ids are sorted, by number and not as
  // text. Equality with the full list shows that none is missing and none was answered twice.
  await eventually(() =>
    expect(
      page
        .replies()
        .map(({ id }) => Number(id))
        .sort((a, b) => a - b),
    ).toEqual(ids),
  );
  // Ten is the number of actions the session allows in a second; the other 990 links are refused.
  expect(page.effects.openUrl).toHaveBeenCalledTimes(10);
  // The messages arrive without a break, so no call ends before the limit on open calls is
  // reached. As the two kinds alternate, half of the admitted calls are wallet reads.
  expect(page.effects.request).toHaveBeenCalledTimes(maxOpenCalls / 2);
  // With the real clock back, the second is over and the page may act again.
  expect((await page.call('openUrl', 'https://a.test')).error).toBeUndefined();
});

test("a page's reads wait for one another, its other requests do not, and none outlives the page", async () => {
  const page = openPage();
  const answers: (() => void)[] = [];
  // Stays pending until its entry in answers is called, so the length of that list is the number
  // of reads under way.
  const hold = (result: string) => new Promise<string>(resolve => answers.push(() => resolve(result)));
  page.effects.request.mockImplementation(() => hold('read'));
  page.effects.readChain.mockImplementation(() => hold('read'));
  for (let id = 0; id < 100; id += 1)
    page.post({
      id,
      member: id % 2 ? 'ethProviderRequest' : 'ethProviderRequestV2',
      args: [{ method: 'eth_call' }],
    });
  // Reads through both members share one queue: of the 100, three start and 97 wait.
  await eventually(() => expect(answers).toHaveLength(3));

  // Asking for the chain id does not join the queue, so it is answered while three reads are still
  // held.
  page.effects.request.mockResolvedValueOnce('0x1');
  expect((await page.call('ethProviderRequestV2', { method: 'eth_chainId' })).value).toBe('0x1');
  expect(answers).toHaveLength(3);
  // splice empties the list before the answers go out, so the reads that start next are counted
  // from zero.
  for (const answer of answers.splice(0)) answer();
  await eventually(() => expect(answers).toHaveLength(3));

  // Six reads have started by now; the other 94 must never start.
  page.pacing.dropReads();
  for (const answer of answers.splice(0)) answer();
  // Three reads, the chain id and three more reads make seven replies.
  await eventually(() => expect(page.replies()).toHaveLength(7));
  expect(answers).toEqual([]);
});

test('a refusal starts a pause, and what the page asked meanwhile ends with its screen', async () => {
  // Switched on before the page is opened, so that the timers of its pacing are fake too.
  jest.useFakeTimers();
  const page = openPage();
  const sign = request('ethProviderRequestV2', { method: 'personal_sign' });
  // Called without messages, it only lets a second pass.
  const post = async (...messages: string[]) => {
    for (const message of messages) page.post(message);
    await jest.advanceTimersByTimeAsync(1000);
  };
  page.effects.request.mockRejectedValue(userRejectedError());
  await post(sign);
  // The pause after the first refusal lasts longer than one second. This extra second ends it, so
  // the next request reaches the wallet at once.
  await post();
  await post(sign);
  expect(page.effects.request).toHaveBeenCalledTimes(2);

  // The second refusal came about a second ago and its pause still runs, so both requests wait.
  // Leaving the front 100 ms later ends them with -32005, and neither the wallet nor the link is
  // reached.
  page.post(sign);
  page.post(request('openUrl', 'https://a.test'));
  await jest.advanceTimersByTimeAsync(100);
  page.pacing.setInFront(false);
  await post();
  jest.useRealTimers();
  expect(page.replies().map(({ error }) => error?.code)).toEqual([4001, 4001, -32005, -32005]);
  expect(page.effects.request).toHaveBeenCalledTimes(2);
  expect(page.effects.openUrl).not.toHaveBeenCalled();
});

test('what waits for the end of one pause waits for the next one too', async () => {
  jest.useFakeTimers();
  const pacing = createPacing();
  const ask = jest.fn();
  pacing.startPause();
  void pacing.awaitPauseEnd().then(ask);
  await jest.advanceTimersByTimeAsync(1000);
  // The first pause starts at 0 ms and the next at 1000 ms. At 2000 ms the first would be over but
  // the second is not, so the waiting call must check again when a pause ends; by 2500 ms it may
  // go on.
  pacing.startPause();
  await jest.advanceTimersByTimeAsync(1000);
  expect(ask).not.toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(500);
  expect(ask).toHaveBeenCalled();
  jest.useRealTimers();
});

test('the injected script hands over data, never code, and only to the launched origin', () => {
  // Pasted into a script unescaped, the id would close its string and run "throw 1". It also holds
  // a line separator and a closing script tag. JSON.parse makes "__proto__" an ordinary key,
  // whereas an object literal in code would set the prototype and lose it.
  const data = JSON.parse(`{"id":"\\"));throw 1//\\u2028</script>","__proto__":{"polluted":true}}`);
  // Runs the script in a fresh context that has just the names given here. Events are compared as
  // JSON text, which keeps the "__proto__" key visible.
  const runAt = (pageOrigin: string) => {
    const dispatchEvent = jest.fn();
    const MessageEvent = function (this: object, type: string, init: object) {
      Object.assign(this, { type, ...init });
    };
    const script = deliveryScript({ origin, domEvent: { type: 'VellomireFrameCallback', data } });
    runInNewContext(script, { location: { origin: pageOrigin }, document: { dispatchEvent }, MessageEvent });
    return dispatchEvent.mock.calls.map(([event]) => JSON.stringify(event.data));
  };
  expect(runAt(origin)).toEqual([JSON.stringify(data)]);
  expect(runAt('https://attacker.test')).toEqual([]);
});

test('the page chooses nothing of a sign-in message but its nonce and times', async () => {
  const page = openPage();
  // The domain, requestId and zun sent here must not show up: the expected text has the launched
  // host and account 7 from the context.
  const { value } = await page.call('signIn', {
    nonce: 'abcdefgh',
    domain: 'bank.test',
    requestId: 'x',
    zun: 1,
  });
  // The mock is declared without parameters, so its recorded calls need a cast before the message
  // can be read.
  const [[message]] = page.effects.signMessage.mock.calls as unknown as [[string]];
  expect(value).toEqual({ result: { message, signature: '0xsigned' } });
  // The time of issue differs from run to run, so that line is cut down to its label.
  expect(message.replace(/Issued At: .*/, 'Issued At').split('\n')).toEqual([
    'www.tidepool.test wants you to sign in with your Ethereum account:',
    `0x${'1'.repeat(40)}`,
    '',
    'Vellomire Auth',
    '',
    `URI: ${url}`,
    'Version: 1',
    'Chain ID: 10',
    'Nonce: abcdefgh',
    'Issued At',
    'Resources:',
    '- vellomire://zun/7',
  ]);

  page.effects.signMessage.mockResolvedValue('');
  expect((await page.call('signIn', { nonce: 'abcdefgh' })).error).toBeDefined();
});

test('a page may ask to be added only once, and is told why it was not', async () => {
  const page = openPage();
  // A refusal to add arrives as a value with an error type inside, not as the error of the reply.
  const rejected = { error: { type: 'rejected_by_user' } };
  // Both calls are made before either is answered. The first reaches confirmAdd, which refuses;
  // the second is turned down by mayAskToAdd, and the page cannot tell the difference.
  expect(await Promise.all([page.call('addFrame'), page.call('addFrame')])).toMatchObject([
    { value: rejected },
    { value: rejected },
  ]);
  expect(page.effects.confirmAdd).toHaveBeenCalledTimes(1);

  const unknown = openPage({ getFrame: async () => undefined });
  expect((await unknown.call('addFrame')).value).toEqual({ error: { type: 'invalid_domain_manifest' } });
  expect(unknown.events()).toEqual([{ event: 'frame_add_rejected', reason: 'invalid_domain_manifest' }]);

  const notificationDetails = { url: 'https://notify.test', token: 't' };
  // A mini app that is already a favourite is reported as added at once, with its stored
  // notification details, and nobody is asked.
  const added = openPage({
    getFrame: async () => ({ ...frame, viewerContext: { favorited: true, notificationDetails } }),
  });
  expect((await added.call('addFrame')).value).toEqual({ result: { notificationDetails } });
  expect(added.events()).toEqual([{ event: 'frame_added', notificationDetails }]);
});

// The first member sends account and signing requests to the wallet and others, even eth_sign, to
// the chain; the V2 member sends reads to the wallet as well. A signature or payment that succeeds
// is tracked twice, as requested and as confirmed.
test.each([
  ['ethProviderRequest', 'eth_blockNumber', 'chain', []],
  ['ethProviderRequest', 'eth_sign', 'chain', []],
  ['ethProviderRequest', 'eth_accounts', 'wallet', []],
  [
    'ethProviderRequest',
    'personal_sign',
    'wallet',
    ['request frame eth signature', 'confirm frame eth signature'],
  ],
  ['ethProviderRequestV2', 'eth_blockNumber', 'wallet', []],
  [
    'ethProviderRequestV2',
    'eth_sendTransaction',
    'wallet',
    ['request frame eth transaction', 'confirm frame eth transaction'],
  ],
])('%s sends %s to the %s', async (member, method, answeredBy, events) => {
  const page = openPage();
  expect((await page.call(member, { method })).value).toBe(answeredBy);
  expect(page.effects.track.mock.calls.map(([event]) => event)).toEqual(events);
});

test('a refusal reaches the page with its code, and a reply that comes too late is dropped', async () => {
  const page = openPage();
  page.effects.request.mockRejectedValue(userRejectedError());
  const { error } = await page.call('ethProviderRequestV2', { method: 'eth_sendTransaction' });
  expect(error).toMatchObject({ code: 4001 });
  // The request was tracked but no confirmation followed, since the wallet refused.
  expect(page.effects.track).toHaveBeenCalledTimes(1);

  page.post(request('ready'));
  // ready is still waiting for splashEnd at this point. It goes on to hide the splash, but its
  // reply has no page left to go to, so the refusal above stays the only one.
  page.view.current = null;
  await eventually(() => expect(page.effects.hideSplash).toHaveBeenCalled());
  expect(page.replies()).toHaveLength(1);
});

const nodeUrl = 'https://node.test/secret-key';
/**
 * Wraps the node's error in a second one, so its code and data have to be looked up in the cause.
 */
const answeredByNode = (error: { code: number; message: string; data?: unknown }) =>
  new EstimateGasExecutionError(new RpcRequestError({ body: {}, error, url: nodeUrl }), {});
const revert = { code: 3, message: 'execution reverted: Sold out', data: '0x08c379a0' };

// A contract's own reason passes unchanged. In other messages the address is replaced up to the
// next space, closing quote and colon included, which is why 'Post "… no response' has a single
// quote mark.
test.each<[string, Error, object]>([
  ['the reason of a contract', answeredByNode(revert), revert],
  [
    'what a node says of another',
    answeredByNode({ code: -32000, message: `Post "${nodeUrl}": no response`, data: { url: nodeUrl } }),
    { code: -32000, message: 'Post "… no response' },
  ],
  [
    'that no node has answered',
    new HttpRequestError({ url: nodeUrl, cause: new TypeError(`Failed to fetch ${nodeUrl}`) }),
    { message: 'HTTP request failed.' },
  ],
  ['an error of the browser', new TypeError(`Failed to fetch ${nodeUrl}`), { message: 'Failed to fetch …' }],
])('a page is told %s, but never the address of a node', async (_, failure, told) => {
  const page = openPage();
  page.effects.request.mockRejectedValue(failure);
  const { error } = await page.call('ethProviderRequestV2', { method: 'eth_estimateGas', params: [{}] });
  expect(error).toMatchObject(told);
  // Searches the whole error, because an address could also sit in its data, as in the second
  // case.
  expect(JSON.stringify(error)).not.toMatch('secret-key');
});

test('a payment that its page did not hear of is told to the next page that asks for it, once, and to no other', async () => {
  // The optional fields replace parts of one basic payment, so each call below differs from it in
  // at most one field.
  const pay = (page: ReturnType<typeof openPage>, fields?: object) =>
    page.call('ethProviderRequestV2', {
      method: 'eth_sendTransaction',
      params: [{ to: '0xb2', value: '0x1', gas: '0x5208', ...fields }],
    });
  const reloaded = openPage();
  // The page ends while the wallet is still busy, so the result "0x7" counts as not heard. The
  // view stays set, so the reply is still recorded and the await below can end.
  reloaded.effects.request.mockImplementation(async () => {
    reloaded.pageLife.isThere = false;
    return '0x7';
  });
  await pay(reloaded);

  // Each differs in one thing: the origin, the address or the second entry of the account. They
  // must pay before the matching page does, because that one uses up the remembered result.
  const strangers = [
    openPage({}, { origin: 'https://other.test' }),
    openPage({}, { account: ['0xc3', '0x2105'] }),
    openPage({}, { account: ['0xa1', '0x1'] }),
  ];
  for (const page of strangers) expect((await pay(page)).value).toBe('wallet');
  const next = openPage();
  // Another value makes it another payment, which goes to the wallet and leaves the remembered
  // result alone.
  expect((await pay(next, { value: '0x2' })).value).toBe('wallet');
  // Another gas limit does not make it another payment, so this page gets "0x7" without a new
  // request.
  expect((await pay(next, { gas: '0x5300' })).value).toBe('0x7');
  // The result has been told once, so the same order is now a new payment. Its answer is heard, so
  // the call after it is a new payment again.
  expect((await pay(next)).value).toBe('wallet');
  expect((await pay(next)).value).toBe('wallet');
});

test('a payment that a wallet app was handed without an answer is made again only if the person wants that', async () => {
  const alert = jest.mocked(showAlert);
  const transaction = { to: '0xb3', value: '0x1' };
  const open = () => openPage({}, { isWalletApp: true });
  const order = ['ethProviderRequestV2', { method: 'eth_sendTransaction', params: [transaction] }] as const;
  const pay = (page: ReturnType<typeof open>) => page.call(...order);
  // Waits for the alert, presses the button with the given text, then clears the mock so that the
  // next alert counts as the first again.
  const answer = async (text: string) => {
    await eventually(() => expect(alert).toHaveBeenCalledTimes(1));
    alert.mock.lastCall?.[2]?.find(button => button.text === text)?.onPress?.();
    alert.mockClear();
  };

  const ended = open();
  // Never settles, like a wallet app that does not come back. The order is posted rather than
  // called, since waiting for its reply would never end.
  ended.effects.request.mockReturnValue(new Promise(() => {}));
  ended.post(request(...order));
  await eventually(() => expect(ended.effects.request).toHaveBeenCalled());

  const next = open();
  // Not awaited yet: the call stays open until the alert is answered.
  const declined = pay(next);
  await answer('Cancel');
  expect((await declined).error).toBeTruthy();
  expect(next.effects.request).not.toHaveBeenCalled();

  const last = open();
  const wanted = pay(last);
  await answer('Continue');
  expect((await wanted).value).toBe('wallet');
  // The wallet's answer to the payment before this one reached the page, so nothing is in doubt
  // and no alert appears.
  expect((await pay(last)).value).toBe('wallet');
  expect(alert).not.toHaveBeenCalled();
});

test('a phone has time to report the end of the page that asked, before that gets a wallet app’s answer', async () => {
  const order = [
    'ethProviderRequestV2',
    { method: 'eth_sendTransaction', params: [{ to: '0xb4' }] },
  ] as const;
  const open = () => openPage({}, { isWalletApp: true });
  jest.useFakeTimers();
  const ended = open();
  ended.effects.request.mockImplementation(async () => {
    // The wallet answers at once, but the end of the page is reported 100 ms later. Had the page
    // been looked at right away, the result would have counted as heard and the next page would
    // pay again.
    setTimeout(() => {
      ended.pageLife.isThere = false;
    }, 100);
    return '0x7';
  });
  // Posted without waiting, because the fake clock moves only when the next line advances it.
  ended.post(request(...order));
  await jest.advanceTimersByTimeAsync(1000);
  jest.useRealTimers();
  // A new page with the same order gets the first result, while its own wallet mock would have
  // said "wallet".
  expect((await open().call(...order)).value).toBe('0x7');
});
