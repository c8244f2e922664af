/*
 * Turns an HTTP exchange into a handler call. `dispatchWith` reads the body, records the request
 * and applies switchboard rules; `dispatch` plugs in `callHandler`, which finds the handler by
 * verb and path, checks access and merges the input. Errors are recorded here but rethrown, so the
 * caller has to respond to them.
 */
import { setTimeout as wait } from 'node:timers/promises';
import { type OperationName, operations } from '@/api/operations/operations';
import { authenticate } from '../signIn/custody';
import { responseOfRule } from '../switchboard';
import type { Context } from './backend';
import { type Exchange, readJson, sendJson } from './exchange';
import { HttpError } from './handler';
import { parseQuery } from './query';

/**
 * Keys have the same "VERB /path" form that `dispatchWith` builds from a request, so paths match
 * exactly.
 */
const operationNames = new Map(
  Object.entries(operations).map(([name, { verb, path }]) => [`${verb} ${path}`, name as OperationName]),
);

const callHandler = (
  context: Context,
  { request: { headers }, url }: Exchange,
  endpoint: string,
  body: object,
) => {
  const name = operationNames.get(endpoint);
  const handler = name && context.registry.handlers.get(name);
  if (!name || !handler) {
    context.settings.log(`No handler for ${endpoint}`);
    throw new HttpError(404, 'unknown_operation');
  }
  const request = { headers, origin: url.origin };
  // Public handlers get no account or viewer, even if the request carries a token.
  const account = handler.access === 'public' ? undefined : authenticate(context.state, request);
  // An account without a person is enough for "account" handlers, but not for "member" ones.
  if (handler.access === 'member' && !account?.person) throw new HttpError(403, 'not_registered');
  const input = { ...parseQuery(operations[name], url.searchParams), ...body };
  return handler.handle({ ...context, input, request, account, viewer: account?.person });
};

/** Responds with what `handle` returns, unless a switchboard rule delays or replaces the response. */
export const dispatchWith = async <Body>(
  { switchboard }: Context,
  exchange: Exchange,
  handle: (body: Body, operation: string) => unknown,
) => {
  const { request, url } = exchange;
  const operation = `${request.method} ${url.pathname}`;
  const body = await readJson(request);
  const query = Object.fromEntries(url.searchParams);
  const seen = switchboard.record({ operation, query, body, headers: request.headers, at: Date.now() });
  const send = (status: number, response: unknown) => {
    seen.status = status;
    sendJson(exchange, status, response);
  };

  // A rule for the bare endpoint goes first; otherwise one that also names the body's `method` may
  // apply, such as "POST /path someMethod".
  const rule = switchboard.takeRule(operation) ?? switchboard.takeRule(`${operation} ${body?.method}`);
  if (rule?.delay === -1) return;
  if (rule?.delay) await wait(rule.delay, undefined, { ref: false });
  // A forced response returns before `handle` runs, so the handler changes nothing.
  const forced = rule && responseOfRule(rule);
  if (forced) return send(forced.status, forced.body);

  try {
    send(200, await handle(body, operation));
  } catch (error) {
    seen.status = error instanceof HttpError ? error.status : 500;
    throw error;
  }
};

export const dispatch = (context: Context, exchange: Exchange) =>
  dispatchWith(context, exchange, (body: object, operation) =>
    callHandler(context, exchange, operation, body),
  );
