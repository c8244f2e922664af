/*
 * Drives a `MessageStream` with a fake clock and a fake socket, and checks when it connects, what
 * it sends and whom it calls back. The clock starts at 0 for each test, so the times of the
 * attempts can be compared as plain numbers. The stream gets its URL and token source through
 * functions that read `access`, which lets a test change either while the stream is running.
 * Sockets do nothing by themselves: a test opens and closes them and delivers their messages.
 */
import { MessageStream, type StreamMessage } from './MessageStream';

/**
 * Takes the place of the global `WebSocket` and records each instance with its creation time.
 * `readyState` follows the standard: 0 connecting, 1 open, 2 closing, 3 closed.
 */
class FakeSocket {
  static readonly OPEN = 1;
  static all: { socket: FakeSocket; at: number }[] = [];
  static failsAtOnce = false;

  readyState = 0;
  sent: StreamMessage[] = [];
  onopen = () => {};
  onclose = () => {};
  onmessage = (_event: { data: string }) => {};

  constructor(readonly url: string) {
    // Throws before the socket is recorded, so a refused construction doesn't appear among the
    // attempts.
    if (FakeSocket.failsAtOnce) throw new Error('refused');
    FakeSocket.all.push({ socket: this, at: Date.now() });
  }

  send(text: string) {
    this.sent.push(JSON.parse(text));
  }

  open() {
    this.readyState = 1;
    this.onopen();
    // Advancing by nothing leaves the clock alone but lets pending promises, such as the token
    // lookup, settle.
    return jest.advanceTimersByTimeAsync(0);
  }

  close() {
    // Runs `onclose` only once per socket, even when a test closes the same sockets repeatedly.
    if (this.readyState === 3) return;
    this.readyState = 3;
    this.onclose();
  }

  receive(message: unknown) {
    // A string is passed on as it is, so that tests can deliver text that isn't valid JSON.
    this.onmessage({ data: typeof message === 'string' ? message : JSON.stringify(message) });
  }
}

type TokenSource = () => Promise<{ secret: string } | undefined>;

const access = {
  url: 'wss://stream.test/stream' as string | undefined,
  source: undefined as TokenSource | undefined,
};
const signedIn: TokenSource = async () => ({ secret: 'secret' });

let stream: MessageStream;

const sockets = () => FakeSocket.all.map(({ socket }) => socket);
const latest = () => sockets().at(-1)!;
const attempts = () => FakeSocket.all.map(({ at }) => at);
const pass = (milliseconds: number) => jest.advanceTimersByTimeAsync(milliseconds);
/**
 * Works only where the next attempt is due within half a second; otherwise `latest` is still the
 * former socket.
 */
const connect = async () => {
  await pass(500);
  await latest().open();
  return latest();
};
const read = { message: { messageType: 'direct-quib-read', data: 'c1' } };

beforeEach(() => {
  // Has to come before the stream starts, so that its timers run on the fake clock.
  jest.useFakeTimers({ now: 0 });
  jest.spyOn(globalThis, 'WebSocket', 'get').mockReturnValue(FakeSocket as unknown as typeof WebSocket);
  FakeSocket.all = [];
  FakeSocket.failsAtOnce = false;
  Object.assign(access, { url: 'wss://stream.test/stream', source: signedIn });
  stream = new MessageStream({ getUrl: () => access.url, getAuthTokenSource: () => access.source });
  stream.start();
});

afterEach(() => {
  stream.stop();
  jest.useRealTimers();
  jest.restoreAllMocks();
});

describe('connecting', () => {
  it.each([
    ['without a token source', { source: undefined }],
    ['without a URL', { url: '' }],
  ])('opens no socket %s, and does once there is one', async (_, missing) => {
    // The stream has already started, but no time has passed, so the missing value is in place
    // before its first attempt.
    Object.assign(access, missing);
    await pass(5000);
    expect(attempts()).toEqual([]);
    Object.assign(access, { url: 'wss://stream.test/stream', source: signedIn });
    await pass(500);
    expect(attempts()).toHaveLength(1);
  });

  it('backs off while attempts keep failing', async () => {
    // Each round lasts a tenth of a second, 40 seconds in all, and closes whatever socket was
    // opened in it. The waits grow from 500 ms by doubling up to 8000, and then stay there: 8000,
    // 16,000, 24,000.
    for (let second = 0; second < 400; second += 1) {
      await pass(100);
      for (const socket of sockets()) socket.close();
    }
    expect(attempts()).toEqual([500, 1000, 2000, 4000, 8000, 16_000, 24_000, 32_000, 40_000]);
  });

  it('keeps retrying when the socket constructor throws', async () => {
    FakeSocket.failsAtOnce = true;
    await pass(20_000);
    FakeSocket.failsAtOnce = false;
    // The longest wait between attempts is 8 seconds, so one has to fall within this time.
    await pass(8000);
    expect(attempts()).toHaveLength(1);
  });

  it('waits for a slow socket instead of opening more', async () => {
    // The socket is never opened or closed, so it stays in the connecting state throughout.
    await pass(30_000);
    expect(attempts()).toEqual([500]);
  });

  it('reconnects within half a second of a close, then backs off', async () => {
    const socket = await connect();
    // The socket opens at 500 and closes at 60,600. The next attempt comes at 61,000, and the
    // failures after it bring waits of 1000 and then 2000.
    await pass(60_100);
    socket.close();
    await pass(400);
    expect(attempts()).toEqual([500, 61_000]);
    latest().close();
    await pass(1000);
    latest().close();
    await pass(2000);
    expect(attempts()).toEqual([500, 61_000, 62_000, 64_000]);
  });
});

describe('authenticating', () => {
  it('sends the current token first', async () => {
    const first = await connect();
    expect(first.sent).toEqual([{ messageType: 'authenticate', data: 'Bearer secret' }]);
    // A new source between two connections shows that the token is looked up again for each of
    // them.
    access.source = async () => ({ secret: 'newer' });
    first.close();
    const second = await connect();
    expect(second.sent[0]?.data).toBe('Bearer newer');
  });

  it.each<[string, TokenSource]>([
    ['there is no token', async () => undefined],
    ['the token cannot be read', () => Promise.reject(new Error('locked'))],
  ])('closes the socket and waits longer when %s', async (_, source) => {
    access.source = source;
    const socket = await connect();
    expect(socket.readyState).toBe(3);
    expect(socket.sent).toEqual([]);
    await pass(500);
    await latest().open();
    // The second socket opens at 1000 and is closed for lack of a token. This stops at 8999, one
    // millisecond before the 8-second wait ends.
    await pass(7999);
    expect(attempts()).toEqual([500, 1000]);
    await pass(1);
    expect(attempts()).toEqual([500, 1000, 9000]);
  });
});

describe('sending', () => {
  it('throws until the socket is authenticated and after it closed', async () => {
    const failure = 'No current WebSocket reference found to send message';
    let deliverToken = (_token: { secret: string }) => {};
    // The lookup hangs until `deliverToken` is called, which keeps the socket open but not yet
    // authenticated.
    access.source = () =>
      new Promise(resolve => {
        deliverToken = resolve;
      });

    expect(() => stream.send(read)).toThrow(failure);
    const socket = await connect();
    expect(() => stream.send(read)).toThrow(failure);
    deliverToken({ secret: 'secret' });
    await pass(0);
    stream.send(read);
    expect(socket.sent.map(({ messageType }) => messageType)).toEqual(['authenticate', 'direct-quib-read']);

    // The socket is closing but `onclose` hasn't run, so the stream can only tell from
    // `readyState`.
    socket.readyState = 2;
    expect(() => stream.send(read)).toThrow(failure);
    socket.close();
    expect(() => stream.send(read)).toThrow(failure);
  });
});

describe('receiving', () => {
  it('calls the callbacks of the type in the order their ids were first registered', async () => {
    const calls: unknown[] = [];
    const register = (cbReferenceId: string, name: string, messageType = 'unseen') =>
      stream.registerOnMessageCallback({
        messageType,
        cbReferenceId,
        cb: ({ message }) => calls.push([name, message.data]),
      });
    register('first', 'replaced');
    register('second', 'second');
    // Replaces the callback but keeps the place of the id, ahead of `second`. The same id under
    // another type, as in the next line, is a separate entry and replaces nothing.
    register('first', 'first');
    register('first', 'other type', 'refresh');

    const socket = await connect();
    // Broken JSON, values that aren't messages and a type without callbacks must neither throw nor
    // reach a callback.
    for (const odd of ['{', 'null', '"unseen"', '[]', { messageType: 'unknown' }]) socket.receive(odd);
    socket.receive({ messageType: 'unseen', data: '{}' });
    expect(calls).toEqual([
      ['first', '{}'],
      ['second', '{}'],
    ]);
  });

  it('survives a callback that fails', async () => {
    const cb = jest.fn(() => {
      throw new Error('odd message');
    });
    stream.registerOnMessageCallback({ messageType: 'unseen', cbReferenceId: 'one', cb });
    const socket = await connect();
    socket.receive({ messageType: 'unseen' });
    // A second message shows that the error thrown for the first neither escaped nor cut off the
    // callback.
    socket.receive({ messageType: 'unseen' });
    expect(cb).toHaveBeenCalledTimes(2);
  });
});

describe('recovering', () => {
  it('reports each gap once, when a connection has held for a second', async () => {
    const onRecovery = jest.fn();
    stream.onRecovery(onRecovery);
    const first = await connect();
    await pass(60_000);
    first.close();
    // Refused after opening, as with a revoked token.
    (await connect()).close();
    await pass(1000);
    await latest().open();
    // The connection has held for 900 ms, short of the second it needs. The two closes before it
    // belong to one gap, so a single report is expected later.
    await pass(900);
    expect(onRecovery).not.toHaveBeenCalled();
    await pass(60_000);
    expect(onRecovery).toHaveBeenCalledTimes(1);
  });

  it('replaces the socket after a long absence, in which it may have died without closing', async () => {
    const onRecovery = jest.fn();
    stream.onRecovery(onRecovery);
    // The extra half second after the return leaves time for a new socket to be created.
    const leaveFor = async (duration: number) => {
      stream.followAppState('background');
      await pass(duration);
      stream.followAppState('active');
      await pass(500);
    };
    const first = await connect();
    await leaveFor(5000);
    expect(latest()).toBe(first);
    // The fake socket never closes by itself, so the stream has to replace it because of the time
    // away. After 5 seconds it was still kept.
    await leaveFor(60_000);
    expect(latest()).not.toBe(first);
    await latest().open();
    await pass(1000);
    expect(onRecovery).toHaveBeenCalledTimes(1);
  });
});

describe('stopping', () => {
  it.each(['connecting', 'open'])('closes a socket that is %s and does not reconnect', async state => {
    const cb = jest.fn();
    stream.registerOnMessageCallback({ messageType: 'unseen', cbReferenceId: 'one', cb });
    await pass(500);
    const socket = latest();
    if (state === 'open') await socket.open();
    stream.stop();
    expect(socket.readyState).toBe(3);
    // A message that arrives late on the discarded socket must not reach the callback.
    socket.receive({ messageType: 'unseen' });
    // Far longer than the 8 seconds between attempts, so a reconnection would have shown by now.
    await pass(60_000);
    expect(cb).not.toHaveBeenCalled();
    expect(attempts()).toHaveLength(1);
  });

  it('sends no token on a socket that was discarded during the token lookup', async () => {
    let deliverToken = (_token: { secret: string }) => {};
    access.source = () =>
      new Promise(resolve => {
        deliverToken = resolve;
      });
    const socket = await connect();
    // The socket is open and its token lookup still pending. The token delivered afterwards must
    // not go out on a socket the stream has given up.
    stream.stop();
    deliverToken({ secret: 'secret' });
    await pass(0);
    expect(socket.sent).toEqual([]);
  });
});
