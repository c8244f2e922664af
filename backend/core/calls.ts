/*
 * Records an API call with the switchboard, then lets a matching rule delay, drop or replace the
 * answer before the operation is dispatched.
 */
import { setTimeout as wait } from 'node:timers/promises';
import { answerOfRule } from '../switchboard';
import type { Backend } from './backend';
import { dispatch, readQuery } from './dispatch';
import { type Exchange, readJson, sendJson } from './exchange';
import { Refusal } from './handler';

/** Answers a call of the API, unless a rule of the switchboard has other plans for it. */
export const answerCall = async (backend: Backend, exchange: Exchange, operation: string) => {
  const { request, url } = exchange;
  const { headers } = request;
  const { state, settings, switchboard } = backend;
  const body = await readJson(request);
  const query = Object.fromEntries(url.searchParams);
  const seen = switchboard.record({ operation, query, body, headers, at: Date.now() });
  const send = (status: number, answer: unknown) => {
    // Updates the recorded entry in place, so it has no status from here until an answer is sent.
    seen.status = status;
    sendJson(exchange, status, answer);
  };

  const rule = switchboard.takeRule(operation);
  // A delay of -1 leaves the request open without any answer.
  if (rule?.delay === -1) return;
  // An unreferenced timer doesn't keep the process alive.
  if (rule?.delay) await wait(rule.delay, undefined, { ref: false });
  const forced = rule && answerOfRule(rule);
  if (forced) return send(forced.status, forced.body);

  // Body fields win over query values of the same name.
  const input = { ...readQuery(url.searchParams), ...body };
  try {
    send(
      200,
      await dispatch(operation, { state, settings, input, request: { headers, origin: url.origin } }),
    );
  } catch (error) {
    seen.status = error instanceof Refusal ? error.status : 500;
    throw error;
  }
};
