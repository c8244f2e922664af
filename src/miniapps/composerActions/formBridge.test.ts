import { runInNewContext } from 'node:vm';
import { createTransactionRun } from '@/miniapps/olderFrames/transactionRun';
import { forwardingScript, postingScript } from '@/platform/windowMessageScripts';
import { createFormServer, type FormHost, prefillText, readFormMessage } from './formBridge';

const origin = 'https://form.test';
const formUrl = `${origin}/write?text=hi`;
const draft = { text: '', embeds: [] };

const request = (method: string, params: unknown, id: unknown = 7) => ({
  jsonrpc: '2.0',
  id,
  method,
  params,
});
const askFor = (action: object) =>
  request('vq_requestWalletAction', { action: { chainId: 'eip155:8453', ...action } });
const send = (params: object) => askFor({ method: 'eth_sendTransaction', params: { to: '0xab', ...params } });
const sign = (params: object) =>
  askFor({ method: 'eth_signTypedData_v4', params: { primaryType: 'A', message: {}, ...params } });

const inBrowser = (data: unknown, url = origin) =>
  readFormMessage({ url, data }, { formUrl, isWebView: false });
const inWebView = (data: string, url = formUrl) =>
  readFormMessage({ url, data }, { formUrl, isWebView: true });

test.each<[string, unknown]>([
  ['nothing', undefined],
  ['null', null],
  ['a text', 'quib'],
  ['a reply of the app', { jsonrpc: '2.0', result: {}, id: 7 }],
  ['a request without an id', { jsonrpc: '2.0', method: 'vq_createQuib', params: draft }],
  ['an inherited method', request('constructor', draft)],
  ['an embed that is no text', request('vq_createQuib', { text: '', embeds: [1] })],
  ['a parent that is no hash', request('vq_createQuib', { ...draft, parent: 'abc' })],
  ['a huge draft', request('vq_createQuib', { ...draft, text: 'x'.repeat(1_000_000) })],
  ['thousands of embeds', request('vq_createQuib', { text: '', embeds: Array(5000).fill('a') })],
  ['another wallet method', askFor({ method: 'personal_sign', params: {} })],
  ['a bare chain number', askFor({ method: 'eth_sendTransaction', chainId: '1', params: { to: '0xab' } })],
  ['a recipient that is not hex', send({ to: '0xzz' })],
  ['a negative value', send({ value: '-1' })],
  ['a fraction', send({ value: '0.5' })],
  ['no gas', send({ gas: '0' })],
  ['a list as the typed message', sign({ message: [] })],
  ['a chain id that throws when read', sign({ domain: { chainId: { toString: 1, valueOf: 1 } } })],
])('a form that posts %s is ignored', (_, data) => {
  expect(inBrowser(data)).toBeUndefined();
  expect(inWebView(JSON.stringify({ data, origin }))).toBeUndefined();
});

test("a browser's message that would never end if it were written out is ignored", () => {
  let params: unknown[] = [];
  for (let depth = 0; depth < 60; depth++) params = [params, params];
  expect(inBrowser(request('vq_close', params))).toBeUndefined();
});

test('wallet requests in a loop or after the prefill are refused without a sheet', () => {
  const now = jest.spyOn(Date, 'now').mockReturnValue(0);
  const host = { reply: jest.fn(), prefill: jest.fn(), requestWallet: jest.fn() };
  const serve = createFormServer();
  const counts = () => [host.requestWallet, host.reply, host.prefill].map(({ mock }) => mock.calls.length);
  for (let sent = 0; sent < 50; sent++) serve(inBrowser(send({}))!, host);
  expect(counts()).toEqual([3, 47, 0]);

  now.mockReturnValue(1000);
  const prefill = { type: 'quib', quib: draft };
  for (const message of [send({}), prefill, prefill, send({})]) serve(inBrowser(message)!, host);
  expect(counts()).toEqual([4, 48, 1]);
  now.mockRestore();
});

test.each(['http://form.test', 'https://form.test:444', 'https://form.test.evil.test', 'null'])(
  'a page or frame of %s is not served',
  other => {
    const data = { type: 'quib', quib: draft };
    expect(inBrowser(data)).toEqual(data);
    expect(inBrowser(data, other)).toBeUndefined();
    expect(inWebView(JSON.stringify({ data, origin }), other)).toBeUndefined();
    expect(inWebView(JSON.stringify({ data, origin: other }))).toBeUndefined();
  },
);

test('an accepted message loses its unknown fields', () => {
  expect(inBrowser(send({ value: '0x10', from: '0xcd' }))).toEqual(send({ value: '0x10' }));
  expect(inBrowser(sign({ domain: { chainId: '10' } }))).toEqual(sign({ domain: { chainId: 10 } }));
  expect(inBrowser({ type: 'quib', quib: draft, ...request('vq_close', {}) })).toEqual({
    type: 'quib',
    quib: draft,
  });
});

test("a web view's scripts carry messages of the form's origin only, both ways", () => {
  const posted: string[] = [];
  const listeners: ((event: object) => void)[] = [];
  const window = {
    addEventListener: (_: string, listener: (event: object) => void) => listeners.push(listener),
    postMessage: jest.fn(),
    ReactNativeWebView: { postMessage: (text: string) => posted.push(text) },
  };
  runInNewContext(forwardingScript(origin).repeat(2), { window });
  const data = request('vq_createQuib', draft, null);
  for (const from of [origin, 'https://ad.test'])
    for (const listener of listeners) listener({ data, origin: from });
  expect(posted.map(text => inWebView(text))).toEqual([data]);

  const reply = { id: '"); alert(1); ("' };
  for (const at of [origin, 'https://ad.test'])
    runInNewContext(postingScript(origin, reply), { window, location: { origin: at } });
  expect(window.postMessage.mock.calls).toEqual([[reply, origin]]);
});

test.each([
  ['Look', ['https://a.test'], 'Look https://a.test'],
  ['See https://a.test now', ['https://a.test'], 'See https://a.test now'],
  ['', ['https://a.test', 'https://b.test'], 'https://a.test https://b.test'],
])('the text "%s" with %j becomes "%s"', (text, embeds, expected) => {
  expect(prefillText({ text, embeds })).toBe(expected);
});

describe('a wallet request gets exactly one reply', () => {
  const start = (message: object) => {
    const replies: object[] = [];
    const runs: ReturnType<typeof createTransactionRun>[] = [];
    const host: FormHost = {
      reply: reply => replies.push(reply),
      prefill: jest.fn(),
      requestWallet: (_, outcomes) =>
        runs.push(
          createTransactionRun({
            order: 'A card',
            appUrl: formUrl,
            resolve: jest.fn(),
            onCancel: outcomes.onCancel,
            onTransaction: async result => {
              outcomes.onTransaction(result);
              return true;
            },
          }),
        ),
    };
    createFormServer()(inBrowser(message)!, host);
    return { run: runs[0]!, replies };
  };

  test('when it is cancelled twice', async () => {
    const { run, replies } = start(send({}));
    run.cancel();
    run.cancel();
    await run.launched;
    expect(replies).toEqual([
      { jsonrpc: '2.0', error: { code: -32000, message: 'User rejected the request' }, id: 7 },
    ]);
  });

  test.each([
    ['transactionHash', send({})],
    ['signature', sign({})],
  ])('the %s, when it is replaced after the wallet got it', async (field, message) => {
    const { run, replies } = start(message);
    const inWallet = new Promise(setImmediate).then(() =>
      run.succeed({ transactionHash: '0x1', address: '0x2' }),
    );
    run.handOver(inWallet);
    run.cancel();
    await inWallet;
    await new Promise(setImmediate);
    expect(replies).toEqual([{ jsonrpc: '2.0', result: { address: '0x2', [field]: '0x1' }, id: 7 }]);
  });
});
