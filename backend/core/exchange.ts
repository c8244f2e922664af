/*
 * Reads requests and writes JSON responses, with the cross-origin headers for local pages. Bodies
 * are buffered whole, up to a limit, and failures surface as `HttpError` for the caller to turn
 * into a response.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { HttpError } from './handler';

export type Exchange = { request: IncomingMessage; response: ServerResponse; url: URL };

const maxBodySize = 12_000_000;
const localOrigin = /^https?:\/\/(localhost|127\.0\.0\.1|\[::1\])(:\d+)?$/;

/** Allows cross-origin requests from pages served on this machine only. */
export const allowOrigin = ({ request, response }: Exchange) => {
  const { origin = '', 'access-control-request-headers': headers = '*' } = request.headers;
  // Without these headers the browser keeps the response from the page, though the request itself
  // is still handled.
  if (!localOrigin.test(origin)) return;
  response.setHeader('access-control-allow-origin', origin);
  response.setHeader('access-control-allow-headers', headers);
  response.setHeader('access-control-allow-methods', 'GET, HEAD, POST, PUT, PATCH, DELETE');
  response.setHeader('access-control-expose-headers', '*');
  response.setHeader('access-control-max-age', '600');
  // The allowed origin is echoed, so a cache must not reuse the response for another origin.
  response.setHeader('vary', 'origin');
};

export const readBody = async (request: IncomingMessage) => {
  const chunks: Buffer[] = [];
  let size = 0;
  for await (const chunk of request) {
    size += chunk.length;
    // Checked per chunk, so an oversized body is refused before it is all in memory.
    if (size > maxBodySize) throw new HttpError(413, 'too_large');
    chunks.push(chunk);
  }
  return Buffer.concat(chunks);
};

export const readJson = async (request: IncomingMessage) => {
  const text = String(await readBody(request));
  try {
    // An empty body counts as an empty object, so requests without one need no special case.
    return text ? JSON.parse(text) : {};
  } catch {
    throw new HttpError(400, 'invalid_json');
  }
};

/** JSON with absolute media URLs. Phones and browsers reach this server at different origins. */
export const serialize = (body: unknown, origin: string) =>
  JSON.stringify(body).replace(/(?<=["\s])\/_(?=media\/|uploads\/|videos\/)/g, () => `${origin}/_`);

export const sendJson = ({ response, url }: Exchange, status: number, body: unknown) => {
  const text = serialize(body, url.origin);
  response.writeHead(status, { 'content-type': 'application/json' });
  response.end(text);
};
