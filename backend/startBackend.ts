import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Backend } from './core/backend';
import { answerCall } from './core/calls';
import { allowOrigin, type Exchange, sendJson } from './core/exchange';
import { sendFile } from './core/files';
import { Refusal, type Settings } from './core/handler';
import { createStream } from './core/stream';
import { answerSwitch } from './core/switches';
import { answerPicture, pictureAt } from './pictures/routes';
import { type Said, say } from './quibs/publish';
import { createState } from './seeds/createState';
import { createSwitchboard } from './switchboard';

export type BackendOptions = Partial<Settings> & {
  /** 0 takes a free one. */
  port?: number;
};

const host = '127.0.0.1';

/** Where production builds send product analytics, by way of the backend. */
const analyticsPath = /^\/v2\/(amp|ss)\//;

const confirmEmail = ({ state }: Backend, { response, url }: Exchange) => {
  const token = url.searchParams.get('token');
  const account = [...state.accounts.values()].find(({ emailToken }) => emailToken && emailToken === token);
  if (account) account.state.hasConfirmedEmail = true;
  response.writeHead(account ? 200 : 404, { 'content-type': 'text/html; charset=utf-8' });
  response.end(`<h1>${account ? 'Your address is confirmed' : 'This link is no longer valid'}</h1>`);
};

/** Pages of the app have no file of their own: the app itself finds them by their path. */
const sendWebApp = async ({ settings: { webRoot } }: Backend, { request, response, url }: Exchange) =>
  webRoot !== undefined &&
  request.method === 'GET' &&
  !/^\/v\d\//.test(url.pathname) &&
  ((await sendFile(request, response, webRoot, url.pathname)) ||
    (await sendFile(request, response, webRoot, 'index.html')));

const answer = async (backend: Backend, exchange: Exchange) => {
  const { request, response, url } = exchange;
  const operation = `${request.method} ${url.pathname}`;
  const picture = pictureAt(url.pathname);
  allowOrigin(exchange);
  if (request.method === 'OPTIONS') response.writeHead(204).end();
  else if (url.pathname.startsWith('/__test/')) await answerSwitch(backend, exchange, operation);
  else if (picture) await answerPicture(backend, exchange, picture);
  else if (operation === 'GET /_mail/confirm') confirmEmail(backend, exchange);
  else if (operation === 'GET /current-time') {
    sendJson(exchange, 200, { currentTime: Math.floor(Date.now() / 1_000) });
  } else if (analyticsPath.test(url.pathname)) {
    sendJson(exchange, 200, { code: 200, has_updates: false });
  } else if (!(await sendWebApp(backend, exchange))) await answerCall(backend, exchange, operation);
};

const refuse = ({ settings }: Backend, exchange: Exchange, error: unknown) => {
  const { status, message, reason } = error instanceof Refusal ? error : new Refusal(500, 'internal_error');
  if (status === 500) settings.log(`${exchange.request.method} ${exchange.url.pathname} failed: ${error}`);
  if (exchange.response.headersSent) exchange.response.destroy();
  else sendJson(exchange, status, { errors: [{ message, reason }] });
};

export const startBackend = async ({ port = 0, ...given }: BackendOptions = {}) => {
  const settings: Settings = {
    confirmEmails: false,
    registrationTakes: 4_000,
    reviewTakes: 15_000,
    weeks: 1,
    log: () => {},
    ...given,
  };
  const server = createServer((request, response) => {
    const address = `http://${request.headers.host ?? host}${request.url}`;
    if (!URL.canParse(address)) return response.writeHead(400).end();
    const exchange = { request, response, url: new URL(address) };
    answer(backend, exchange).catch(error => refuse(backend, exchange, error));
  });
  const backend: Backend = {
    settings,
    state: createState(settings),
    switchboard: createSwitchboard(),
    stream: createStream(server, () => backend.state),
  };
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject).listen(port, host, resolve);
  });

  return {
    url: `http://${host}:${(server.address() as AddressInfo).port}`,
    say: (said: Said[]) => say(backend, said),
    close: () => {
      backend.stream.close();
      server.closeAllConnections();
      return new Promise<void>(resolve => server.close(() => resolve()));
    },
  };
};
