import type { IncomingMessage, ServerResponse } from 'node:http';
import { Refusal } from './handler';

export type Exchange = { request: IncomingMessage; response: ServerResponse; url: URL };

const largestBody = 12_000_000;
const ownMachine = /^https?:\/\/(localhost|127\.0\.0\.1|\[::1\])(:\d+)?$/;

/** Lets pages call that other servers on this machine deliver, and no others. */
export const allowOrigin = ({ request, response }: Exchange) => {
  const { origin = '', 'access-control-request-headers': headers = '*' } = request.headers;
  if (!ownMachine.test(origin)) return;
  response.setHeader('access-control-allow-origin', origin);
  response.setHeader('access-control-allow-headers', headers);
  response.setHeader('access-control-allow-methods', 'GET, POST, PUT, PATCH, DELETE');
  response.setHeader('access-control-max-age', '600');
  response.setHeader('vary', 'origin');
};

export const readBody = async (request: IncomingMessage) => {
  const chunks: Buffer[] = [];
  let size = 0;
  for await (const chunk of request) {
    size += chunk.length;
    if (size > largestBody) throw new Refusal(413, 'too_large');
    chunks.push(chunk);
  }
  return Buffer.concat(chunks);
};

export const readJson = async (request: IncomingMessage) => {
  const text = String(await readBody(request));
  try {
    return text ? JSON.parse(text) : {};
  } catch {
    throw new Refusal(400, 'invalid_json');
  }
};

/** Phones and browsers reach this server under different names: pictures get the one in use. */
export const sendJson = ({ response, url }: Exchange, status: number, body: unknown) => {
  const text = JSON.stringify(body).replace(/(?<=["\s])\/_(?=media\/|uploads\/)/g, `${url.origin}/_`);
  response.writeHead(status, { 'content-type': 'application/json' });
  response.end(text);
};
