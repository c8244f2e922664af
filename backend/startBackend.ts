/*
 * Starts the backend's HTTP server on the local machine and hands each request to a site, a route,
 * the web app or the general dispatcher. Whatever a handler throws ends up in one place that turns
 * it into a JSON error. The returned promise settles once the server listens or has failed to, and
 * the caller ends everything with `close`.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { areas } from './areas';
import type { Area } from './core/area';
import { type Context, createBackend } from './core/backend';
import { dispatch } from './core/dispatch';
import { allowOrigin, type Exchange, sendJson } from './core/exchange';
import { sendFile } from './core/files';
import { found, HttpError, type Settings } from './core/handler';
import { disposeState } from './core/state';
import { type NewPost, publish } from './quibs/publish';

export type BackendOptions = Partial<Settings> & {
  /** 0 picks a free port. */
  port?: number;
};

const host = '127.0.0.1';

/** Unknown paths get index.html: the app does its own routing. */
const sendWebApp = async ({ settings: { webRoot } }: Context, { request, response, url }: Exchange) =>
  webRoot !== undefined &&
  request.method === 'GET' &&
  !/^\/v\d\//.test(url.pathname) &&
  ((await sendFile(request, response, webRoot, url.pathname)) ||
    (await sendFile(request, response, webRoot, 'index.html')));

const handleRequest = async (context: Context, exchange: Exchange) => {
  const { request, response, url } = exchange;
  // `shop.example.localhost` gives `shop.example`. Such hosts are served entirely by their site
  // and never reach the API routes.
  const [, siteName] = /^(.+\.example)\.localhost$/.exec(url.hostname) ?? [];
  if (siteName) return found(context.registry.sites.get(siteName), 'site')({ ...context, ...exchange });

  // A plain OPTIONS request without this header is not a preflight and goes on to the routes.
  const isPreflight = request.method === 'OPTIONS' && 'access-control-request-method' in request.headers;
  const route = context.registry.findRoute(request.method ?? '', url.pathname);
  // Has to come before any branch that responds, because headers can't be added once they are
  // sent.
  allowOrigin(exchange);
  if (isPreflight) response.writeHead(204).end();
  else if (route) await route({ ...context, ...exchange });
  else if (!(await sendWebApp(context, exchange))) await dispatch(context, exchange);
};

const sendError = ({ settings }: Context, exchange: Exchange, error: unknown) => {
  // Anything but an `HttpError` becomes a bare 500; its details go to the log, not to the client.
  const { status, message, reason, data } =
    error instanceof HttpError ? error : new HttpError(500, 'internal_error');
  if (status === 500) settings.log(`${exchange.request.method} ${exchange.url.pathname} failed: ${error}`);
  // After the headers are out the status can't change, so the connection is cut and the client
  // doesn't take a partial body for a complete one.
  if (exchange.response.headersSent) exchange.response.destroy();
  else sendJson(exchange, status, { errors: [{ message, reason, data }] });
};

export const startBackend = async (
  { port = 0, ...given }: BackendOptions = {},
  areasToServe: Record<string, Area> = areas,
) => {
  // `given` comes last and wins, even where it sets a key to `undefined`.
  const settings: Settings = {
    confirmEmails: false,
    registrationTakes: 4_000,
    reviewTakes: 15_000,
    blockTakes: 100,
    rewardTakes: 180_000,
    weeks: 1,
    log: () => {},
    ...given,
  };
  // The callback uses `backend`, which is declared below; that works because no request arrives
  // before `listen`.
  const server = createServer((request, response) => {
    const address = `http://${request.headers.host ?? host}${request.url}`;
    if (!URL.canParse(address)) return response.writeHead(400).end();
    const exchange = { request, response, url: new URL(address) };
    // A copy, so that a request keeps its state if a reset happens while it runs.
    handleRequest({ ...backend }, exchange).catch(error => sendError(backend, exchange, error));
  });
  const backend = createBackend(server, settings, areasToServe);
  const close = async () => {
    backend.stream.close();
    // `server.close` waits for open connections, so they are closed right after it. If the server
    // never listened, Node passes an error to `resolve`, and closing still succeeds.
    const closed = new Promise(resolve => server.close(resolve));
    server.closeAllConnections();
    await Promise.all([closed, disposeState(backend.state)]);
  };
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject).listen(port, host, resolve);
  }).catch(async error => {
    await close();
    throw error;
  });

  return {
    url: `http://${host}:${(server.address() as AddressInfo).port}`,
    /** Posts quibs as seeded people. */
    say: (posts: NewPost[]) => publish(backend, posts),
    close,
  };
};
