/*
 * Answers a request with an SVG picture of one quib. The hash in the query leads to the quib, its
 * text is cut into lines, and each line becomes an escaped text element under the author's names.
 */
import type { Route } from '../core/area';
import { found } from '../core/handler';
import { isLive, quibOf } from './state';

const lineHeight = 52;

/**
 * The sign replacement is a single pass, so the `&` of a new `&#60;` is not escaped again.
 */
const escaped = (text: string) =>
  text.replace(/\p{Cc}/gu, ' ').replace(/[<>&]/g, sign => `&#${sign.charCodeAt(0)};`);

/** Breaks at spaces where it can. */
const linesOf = (text: string) => text.match(/.{1,46}(?=\s|$)|\S{46}/gu) ?? [];

const label = (y: number, style: string, text: string) =>
  `<text x="64" y="${y}" ${style}>${escaped(text.trim())}</text>`;

/** A quib as a picture. It is opened outside the app, so the request carries no token. */
export const serveShareableImage: Route = ({ state, url, response }) => {
  const quib = quibOf(state, url.searchParams.get('quibHash') ?? '');
  // `quibOf` also returns a deleted quib that still has visible replies, so liveness is checked
  // again here.
  const { author, text } = found(isLive(quib) ? quib : undefined, 'quib');
  const lines = linesOf(text);
  // Three lines give 260 + 3 * 52 = 416, with the last baseline at 332.
  const height = 260 + lines.length * lineHeight;
  response.writeHead(200, { 'content-type': 'image/svg+xml; charset=utf-8' });
  response.end(
    [
      `<svg xmlns="http://www.w3.org/2000/svg" width="1080" height="${height}" font-family="sans-serif">`,
      '<rect width="100%" height="100%" fill="#fff"/>',
      label(96, 'font-size="40" font-weight="bold"', author.displayName ?? ''),
      label(144, 'font-size="32" fill="#666"', `@${author.username}`),
      ...lines.map((line, index) => label(228 + index * lineHeight, 'font-size="38"', line)),
      '</svg>',
    ].join(''),
  );
};
