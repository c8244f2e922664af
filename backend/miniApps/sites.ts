import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Route } from '../core/area';
import { sendFile } from '../core/files';

const pagesFolder = join(__dirname, 'pages');
const sharedFiles = ['/bridge.js', '/style.css'];

/**
 * A site that answers every path with one file of `pages`. The page finds `data` as JSON in its element with the id
 * "data".
 */
export const sitePage =
  (file: string, data: object = {}): Route =>
  async ({ request, response, url }) => {
    if (sharedFiles.includes(url.pathname)) return sendFile(request, response, pagesFolder, url.pathname);
    const json = JSON.stringify(data).replaceAll('<', '\\u003c');
    const html = await readFile(join(pagesFolder, file), 'utf8');
    response.writeHead(200, { 'content-type': 'text/html; charset=utf-8' });
    response.end(
      html.replace('</head>', () => `<script id="data" type="application/json">${json}</script></head>`),
    );
  };
