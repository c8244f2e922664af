import { type Said, say } from '../quibs/publish';
import { type Backend, resetBackend } from './backend';
import { type Exchange, readJson, sendJson } from './exchange';
import { Refusal } from './handler';

/** What tests can turn and read, under /__test/. */
export const answerSwitch = async (backend: Backend, exchange: Exchange, operation: string) => {
  const { stream, switchboard } = backend;
  const body = await readJson(exchange.request);
  switch (operation) {
    case 'POST /__test/rules':
      switchboard.setRules(body);
      return sendJson(exchange, 200, {});
    case 'GET /__test/requests':
      return sendJson(exchange, 200, switchboard.requests());
    case 'POST /__test/reset':
      resetBackend(backend);
      return sendJson(exchange, 200, {});
    case 'POST /__test/push':
      return sendJson(exchange, 200, { streams: stream.send(() => body) });
    case 'POST /__test/quibs':
      say(backend, body as Said[]);
      return sendJson(exchange, 200, {});
    default:
      throw new Refusal(404, 'unknown_switch');
  }
};
