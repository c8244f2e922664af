/*
 * Models frame servers that run inside the backend, and turns their pages into the records that
 * the client shows. Pressing a button yields a `Screen`, which names a page and may replace its
 * image and set a state. `frameOf` joins the two and puts the page's name into the post URL, so
 * that the next press can find the same buttons again. Images can be drawn on the spot with
 * `textImage`, which needs no file or route.
 */
import type { FrameTransaction } from '@/api/records/FrameTransaction';
import type { FrameButton, FrameScaffold, UrlEmbed, VellomireFrame } from '@/api/records/QuibEmbeds';
import type { ViewerContext } from '../../core/backend';

export type Press = ViewerContext & { inputText?: string; frameState?: string };

/** A button, and what the frame server does when it is pressed. */
export type Button = { title: string } & (
  | { type: 'post'; next: (press: Press) => Screen }
  | { type: 'post_redirect'; redirect: (press: Press) => string }
  | { type: 'link'; target: string }
  | { type: 'mint'; content: Extract<FrameScaffold, { type: 'mint' }>['content'] }
  | { type: 'tx'; transaction: (press: Press) => FrameTransaction; next: (press: Press) => Screen }
);

/** One frame of a server. `page` names the screen whose buttons it has. */
export type Screen = { page: string; imageUrl?: string; frameState?: string };

/**
 * Here `inputText` is the prompt of the text field, whereas in `Press` it is what the user typed.
 */
export type Page = { imageUrl: string; isSquare?: boolean; inputText?: string; buttons: Button[] };

/** Stands in for an outside frame server. Its first page is "start". */
export type FrameServer = { url: string; title: string; pages: Record<string, Page> };

const postUrlOf = ({ url }: FrameServer, page: string) => `${url}?page=${page}`;

const buttonOf = (button: Button, position: number): FrameButton => ({
  index: position + 1,
  title: button.title,
  type: button.type,
  target: button.type === 'link' ? button.target : undefined,
});

const scaffoldsOf = (buttons: Button[], target: string) =>
  buttons.flatMap((button, position): FrameScaffold[] => {
    // The index is the button's place among all buttons, not among the scaffolds: a transaction
    // button in fourth place gets 4 even if it is the only one with a scaffold.
    const buttonIndex = position + 1;
    if (button.type === 'mint') return [{ buttonIndex, type: 'mint', content: button.content }];
    return button.type === 'tx' ? [{ buttonIndex, type: 'tx', content: { target } }] : [];
  });

export const frameOf = (server: FrameServer, screen: Screen = { page: 'start' }): VellomireFrame => {
  const page = server.pages[screen.page];
  // Reached when a button's `next` names a page that its own server lacks.
  if (!page) throw new Error(`${server.url} has no page "${screen.page}"`);
  const postUrl = postUrlOf(server, screen.page);
  return {
    frameUrl: server.url,
    imageUrl: screen.imageUrl ?? page.imageUrl,
    imageAspectRatio: page.isSquare ? '1:1' : '1.91:1',
    inputText: page.inputText,
    postUrl,
    state: screen.frameState,
    buttons: page.buttons.map(buttonOf),
    scaffolds: scaffoldsOf(page.buttons, postUrl),
  };
};

export const previewOfFrame = (server: FrameServer): UrlEmbed => {
  const { url, title } = server;
  const frame = frameOf(server);
  return { openGraph: { url, domain: new URL(url).host, title, image: frame.imageUrl, frame } };
};

/**
 * Writes numeric references, so "<" becomes "&#60;". It has to run after the cut to 40 characters,
 * which could otherwise split a reference.
 */
const escapeXml = (text: string) => text.replace(/[<>&"']/g, character => `&#${character.charCodeAt(0)};`);

/** An image of a heading and a few lines, as frame servers draw them. */
export const textImage = (color: string, heading: string, ...lines: string[]) => {
  // Keeps the block roughly centred: each line moves the top up by 26. With two lines it is 138,
  // which puts the heading at 162 and the lines at 226 and 274.
  const top = 190 - lines.length * 26;
  const text = (words: string, y: number, style: string) =>
    `<text x="56" y="${y}" ${style}>${escapeXml(words.slice(0, 40))}</text>`;
  const body = [
    text(heading, top + 24, 'font-size="48" font-weight="700"'),
    ...lines.map((line, index) => text(line, top + 88 + index * 48, 'font-size="30" opacity="0.85"')),
  ];
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 764 400" width="764" height="400"><rect width="764" height="400" fill="${color}"/><g fill="#fff" font-family="sans-serif">${body.join('')}</g></svg>`;
  // Base64 matters because the colours contain "#", which would start a fragment in a plain data
  // URL.
  return `data:image/svg+xml;base64,${Buffer.from(svg).toString('base64')}`;
};
