/*
 * Serves files from a folder, whole or as a single byte range. `sendFile` resolves and checks the
 * path before it writes anything, so after a `false` the caller can still send another response.
 */
import { createReadStream } from 'node:fs';
import { stat } from 'node:fs/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { extname, join, normalize, sep } from 'node:path';

const types: Record<string, string> = {
  '.css': 'text/css; charset=utf-8',
  '.gif': 'image/gif',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json',
  '.mp4': 'video/mp4',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.ttf': 'font/ttf',
  '.wasm': 'application/wasm',
  '.woff2': 'font/woff2',
};

/** Parses a Range header, which video players use to seek. */
export const rangeOf = (header: string | undefined, size: number) => {
  // Several ranges in one header don't match, which gives undefined for both parts and so the
  // whole file.
  const [, from, to] = /^bytes=(\d*)-(\d*)$/.exec(header ?? '') ?? [];
  if (!from && !to) return undefined;
  // Without a start, the number counts from the end: "-20" of 100 bytes starts at 80, and "-500"
  // at 0.
  const start = from ? Number(from) : Math.max(0, size - Number(to));
  const end = from && to ? Math.min(Number(to), size - 1) : size - 1;
  return start <= end ? { start, end } : undefined;
};

const decoded = (path: string) => {
  try {
    return decodeURIComponent(path);
  } catch {
    // A malformed escape makes decoding throw; the raw path is then looked up instead.
    return path;
  }
};

/** Sends a file from inside `root`, never from outside it. Returns false if there is none. */
export const sendFile = async (
  request: IncomingMessage,
  response: ServerResponse,
  root: string,
  path: string,
  type?: string,
) => {
  const folder = normalize(root);
  const file = join(folder, decoded(path));
  // Decoding and joining come first, so that "..%2f" is already resolved here. The separator keeps
  // "/srv/web-old" from passing as inside "/srv/web".
  if (!file.startsWith(folder.endsWith(sep) ? folder : folder + sep)) return false;
  const details = await stat(file).catch(() => undefined);
  if (!details?.isFile()) return false;

  const range = rangeOf(request.headers.range, details.size);
  const { start, end } = range ?? { start: 0, end: details.size - 1 };
  response.writeHead(range ? 206 : 200, {
    'accept-ranges': 'bytes',
    'cache-control': file.endsWith('.html') ? 'no-cache' : 'max-age=3600',
    'content-length': details.size === 0 ? 0 : end - start + 1,
    'content-type': type ?? types[extname(file)] ?? 'application/octet-stream',
    ...(range && { 'content-range': `bytes ${start}-${end}/${details.size}` }),
  });
  // An empty file has an end of -1, which a read stream rejects. Once streaming, the headers are
  // out, so a read error can only cut the connection.
  if (request.method === 'HEAD' || details.size === 0) response.end();
  else
    createReadStream(file, { start, end })
      .on('error', () => response.destroy())
      .pipe(response);
  return true;
};
