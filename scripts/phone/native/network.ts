// expo/fetch, and React Native's WebSocket.
import { type IncomingMessage, request } from 'node:http';
import { buffer } from 'node:stream/consumers';
import { toPhone } from '../engine';
import { noteProblem } from '../problems';
import { SharedObject } from './expoCore';
import { nothing } from './module';
import { emitToJavaScript } from './runtime';

/**
 * Empty until `connectTo` runs, which must come before the first request or socket: without an
 * origin, the local address is only a path, and neither accepts that.
 */
let backendUrl = '';
/**
 * Counts HTTP requests only; an open socket doesn't keep the network from being idle.
 */
let pendingRequests = 0;

export const connectTo = (url: string) => {
  backendUrl = url;
};

export const isNetworkIdle = () => pendingRequests === 0;

/** The hosts that a release talks to all lead to the local backend. */
const localAddress = (address: string) => {
  // The path and query are kept and the origin is swapped. For a `wss:` address the `http` that
  // begins the backend's URL becomes `ws`, so `https` would turn into `wss`. On a host that starts
  // with `relay.`, `/a?b=1` becomes `/_relay/a?b=1`.
  const { protocol, host, pathname, search } = new URL(address);
  if (!host.endsWith('.vellomire.com')) throw new Error(`The fake phone doesn't know the host of ${address}`);
  const origin = backendUrl.replace('http', protocol.startsWith('ws') ? 'ws' : 'http');
  return `${origin}${host.startsWith('relay.') ? '/_relay' : ''}${pathname}${search}`;
};

type Init = { method: string; headers: [string, string][] };

/**
 * Created empty by the app's side and passed to a `NativeRequest`, whose `start` fills it in.
 */
class NativeResponse extends SharedObject {
  status = 0;
  statusText = '';
  _rawHeaders: string[][] = [];
  url = '';
  redirected = false;
  bytes = new Uint8Array();
  /**
   * The body has been read in full by now, so it is handed over in one piece and nothing is left
   * to stream or cancel.
   */
  startStreaming = async () => toPhone(this.bytes);
  cancelStreaming = nothing;
  async arrayBuffer() {
    // `toPhone` copies into a new array first, so this buffer holds exactly the body; that of a
    // Node.js `Buffer` can be larger.
    return toPhone(this.bytes).buffer;
  }
  async text() {
    return new TextDecoder().decode(this.bytes);
  }
}

class NativeRequest extends SharedObject {
  private readonly aborter = new AbortController();
  constructor(private readonly answer: NativeResponse) {
    super();
  }
  async start(url: string, { method, headers }: Init, body: Uint8Array | null) {
    const { signal } = this.aborter;
    pendingRequests++;
    try {
      const response = await new Promise<IncomingMessage>((resolve, reject) => {
        // A connection of its own: the backend may close a kept one just as it is used again.
        const length = { 'content-length': body?.byteLength ?? 0 };
        const options = {
          method,
          headers: { ...Object.fromEntries(headers), ...length },
          signal,
          agent: false,
        };
        request(localAddress(url), options, resolve).once('error', reject).end(body);
      });
      // The body is awaited before anything is assigned, so the answer changes from empty to
      // complete in one step.
      Object.assign(this.answer, {
        status: response.statusCode,
        statusText: response.statusMessage,
        _rawHeaders: toPhone(
          Object.entries(response.headersDistinct).map(([name, values]) => [name, values?.join(', ')]),
        ),
        url,
        bytes: await buffer(response),
      });
    } catch (error) {
      // A request that the app itself cancelled still rejects, but isn't noted as a problem.
      if (!signal.aborted)
        noteProblem('Failed request', new Error(`${method} ${url}: ${error}`, { cause: error }));
      throw toPhone(error);
    } finally {
      // Runs on success and failure alike; otherwise one failed request would keep `isNetworkIdle`
      // false for good.
      pendingRequests--;
    }
  }
  cancel() {
    this.aborter.abort();
  }
}

export const ExpoFetchModule = { NativeRequest, NativeResponse };

const sockets = new Map<number, WebSocket>();

export const networkModules = {
  Networking: { clearCookies: (done: (hadCookies: boolean) => void) => done(false) },
  WebSocketModule: {
    connect: (url: string, _protocols: unknown, _options: unknown, id: number) => {
      const socket = new WebSocket(localAddress(url));
      sockets.set(id, socket);
      // All sockets share the same event names, so the `id` is what tells the app which one an
      // event belongs to.
      const tell = (name: string, event: object = {}) => emitToJavaScript(name, toPhone({ id, ...event }));
      socket.onopen = () => tell('websocketOpen');
      socket.onmessage = ({ data }) => tell('websocketMessage', { type: 'text', data });
      socket.onclose = ({ code, reason }) => tell('websocketClosed', { code, reason });
    },
    // An `id` without a socket is ignored.
    send: (text: string, id: number) => sockets.get(id)?.send(text),
    close: (_code: number, _reason: string, id: number) => sockets.get(id)?.close(),
  },
};
