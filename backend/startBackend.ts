import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { dispatch, readQuery } from './dispatch';
import { sendFile } from './files';
import { Refusal, type Settings } from './handler';
import { publish, type Said, unseenMessage } from './publish';
import { createState } from './seeds/createState';
import { createStream } from './stream';
import { answerOfRule, createSwitchboard } from './switchboard';
import { readBody, storeUpload } from './uploads';

export type BackendOptions = Partial<Settings> & {
  /** 0 takes a free one. */
  port?: number;
  /** A folder with the built web app, served beside the API. */
  webRoot?: string;
  /** How often the seeds' conversations are told, each time a week further back. */
  weeks?: number;
};

const host = '127.0.0.1';
const media = join(__dirname, 'media');
const ownMachine = /^https?:\/\/(localhost|127\.0\.0\.1|\[::1\])(:\d+)?$/;

type Exchange = { request: IncomingMessage; response: ServerResponse; url: URL };

/** Lets pages call that other servers on this machine deliver, and no others. */
const allowOrigin = ({ request, response }: Exchange) => {
  const { origin = '', 'access-control-request-headers': headers = '*' } = request.headers;
  if (!ownMachine.test(origin)) return;
  response.setHeader('access-control-allow-origin', origin);
  response.setHeader('access-control-allow-headers', headers);
  response.setHeader('access-control-allow-methods', 'GET, POST, PUT, PATCH, DELETE');
  response.setHeader('access-control-max-age', '600');
  response.setHeader('vary', 'origin');
};

/** Phones and browsers reach this server under different names: pictures get the one in use. */
const sendJson = ({ response, url }: Exchange, status: number, body: unknown) => {
  const text = JSON.stringify(body).replace(/(?<=["\s])\/_(?=media\/|uploads\/)/g, `${url.origin}/_`);
  response.writeHead(status, { 'content-type': 'application/json' });
  response.end(text);
};

const parseJson = (text: string) => {
  try {
    return text ? JSON.parse(text) : {};
  } catch {
    throw new Refusal(400, 'invalid_json');
  }
};

export const startBackend = async ({ port = 0, webRoot, weeks, ...given }: BackendOptions = {}) => {
  const settings: Settings = {
    confirmEmails: false,
    registrationTakes: 4_000,
    reviewTakes: 15_000,
    log: () => {},
    ...given,
  };
  const switchboard = createSwitchboard();
  let state = createState({ weeks });

  const say = (said: Said[]) => {
    for (const quib of said) publish(state, quib);
    stream.send(viewer => unseenMessage(state, viewer));
  };

  const reset = () => {
    const { tokens } = state;
    state = createState({ weeks });
    // Whoever is signed in to a seeded account stays so.
    for (const [secret, address] of tokens)
      if (state.accounts.has(address)) state.tokens.set(secret, address);
    switchboard.reset();
  };

  const answerTest = async (exchange: Exchange, operation: string) => {
    const body = parseJson(String(await readBody(exchange.request)));
    switch (operation) {
      case 'POST /__test/rules':
        switchboard.setRules(body);
        return sendJson(exchange, 200, {});
      case 'GET /__test/requests':
        return sendJson(exchange, 200, switchboard.requests());
      case 'POST /__test/reset':
        reset();
        return sendJson(exchange, 200, {});
      case 'POST /__test/push':
        return sendJson(exchange, 200, { streams: stream.send(() => body) });
      case 'POST /__test/quibs':
        say(body);
        return sendJson(exchange, 200, {});
      default:
        throw new Refusal(404, 'unknown_switch');
    }
  };

  const confirmEmail = ({ response, url }: Exchange) => {
    const token = url.searchParams.get('token');
    const account = [...state.accounts.values()].find(({ emailToken }) => emailToken && emailToken === token);
    if (account) account.state.hasConfirmedEmail = true;
    response.writeHead(account ? 200 : 404, { 'content-type': 'text/html; charset=utf-8' });
    response.end(`<h1>${account ? 'Your address is confirmed' : 'This link is no longer valid'}</h1>`);
  };

  const answerUpload = async (exchange: Exchange) => {
    const [, , id = ''] = exchange.url.pathname.split('/');
    if (exchange.request.method === 'POST') {
      return sendJson(exchange, 200, await storeUpload(state, id, exchange.request));
    }
    const upload = state.uploads.get(id);
    if (!upload) throw new Refusal(404, 'unknown_upload');
    exchange.response.writeHead(200, { 'content-type': upload.type }).end(upload.bytes);
  };

  const answerCall = async (exchange: Exchange, operation: string) => {
    const { request, url } = exchange;
    const { headers } = request;
    const body = parseJson(String(await readBody(request)));
    const query = Object.fromEntries(url.searchParams);
    const seen = switchboard.record({ operation, query, body, headers, at: Date.now() });
    const send = (status: number, answer: unknown) => {
      seen.status = status;
      sendJson(exchange, status, answer);
    };
    const rule = switchboard.takeRule(operation);
    if (rule?.delay === -1) return;
    if (rule?.delay) await wait(rule.delay, undefined, { ref: false });
    const forced = rule && answerOfRule(rule);
    if (forced) return send(forced.status, forced.body);
    const input = { ...readQuery(url.searchParams), ...body };
    try {
      send(
        200,
        await dispatch(operation, { state, settings, input, request: { headers, origin: url.origin } }),
      );
    } catch (error) {
      if (error instanceof Refusal) seen.status = error.status;
      throw error;
    }
  };

  const answer = async (exchange: Exchange) => {
    const { request, response, url } = exchange;
    const { pathname } = url;
    const operation = `${request.method} ${pathname}`;
    const isRead = request.method === 'GET' || request.method === 'HEAD';
    allowOrigin(exchange);
    if (request.method === 'OPTIONS') return response.writeHead(204).end();
    if (pathname.startsWith('/__test/')) return answerTest(exchange, operation);
    if (pathname.startsWith('/_uploads/')) return answerUpload(exchange);
    if (pathname === '/_mail/confirm') return confirmEmail(exchange);
    if (pathname === '/current-time') {
      return sendJson(exchange, 200, { currentTime: Math.floor(Date.now() / 1_000) });
    }
    if (pathname.startsWith('/_media/') && isRead) {
      if (await sendFile(request, response, media, pathname.slice('/_media/'.length))) return;
      throw new Refusal(404, 'unknown_file');
    }
    if (webRoot && isRead && !/^\/v\d\//.test(pathname)) {
      if (await sendFile(request, response, webRoot, decodeURIComponent(pathname))) return;
      if (await sendFile(request, response, webRoot, 'index.html')) return;
    }
    return answerCall(exchange, operation);
  };

  const server = createServer(async (request, response) => {
    const address = `http://${request.headers.host ?? host}${request.url}`;
    if (!URL.canParse(address)) return response.writeHead(400).end();
    const exchange = { request, response, url: new URL(address) };
    try {
      await answer(exchange);
    } catch (error) {
      const refusal = error instanceof Refusal ? error : new Refusal(500, 'internal_error');
      if (refusal.status === 500) settings.log(`${request.method} ${request.url} failed: ${error}`);
      if (response.headersSent) return response.destroy();
      const { status, message, reason } = refusal;
      sendJson(exchange, status, { errors: [{ message, reason }] });
    }
  });
  const stream = createStream(server, () => state);

  await new Promise<void>((resolve, reject) => {
    server.once('error', reject).listen(port, host, resolve);
  });
  return {
    url: `http://${host}:${(server.address() as AddressInfo).port}`,
    /** Lets people of the network write something now. */
    say,
    close: () => {
      stream.close();
      server.closeAllConnections();
      return new Promise<void>(resolve => server.close(() => resolve()));
    },
  };
};
