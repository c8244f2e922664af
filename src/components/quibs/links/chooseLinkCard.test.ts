/*
 * Checks which card a link gets and what a post's title is parsed into. The first table runs with
 * the slim option and a token, so it shows which cards are chosen regardless of that option. The
 * later tests vary one field at a time around a large or compact card, and the last table feeds
 * raw titles straight to the parser.
 */
import type { OpenGraph } from '@/api/records/QuibEmbeds';
import { webHost, webOrigin } from '@/settings';
import { chooseLinkCard } from './chooseLinkCard';
import { parseXPost } from './parseXPost';

/**
 * Passed only when a case asks for it, because a contract link gets its own card only if it comes
 * with a token.
 */
const token = { ca: '0x1', ticker: 'X', chain: 'base' };

/**
 * Merges a case's fields over a plain foreign page, so an explicit undefined, as for the domain
 * below, replaces the default.
 */
const choose = (openGraph: Partial<OpenGraph>, options = {}, withToken = false) =>
  chooseLinkCard(
    {
      openGraph: { url: 'https://site.test/a', domain: 'site.test', ...openGraph },
      token: withToken ? token : undefined,
    },
    options,
  );

/**
 * Has a title by default, since a page on our own host without one isn't recognised as ours.
 */
const onOwnSite = (path: string, more: Partial<OpenGraph> = {}) => ({
  url: `${webOrigin}${path}`,
  domain: webHost,
  title: 'Title',
  ...more,
});

test.each<[string, Partial<OpenGraph>, string]>([
  ['a channel', onOwnSite('/~/channel/memes', { channel: { key: 'memes' } }), 'channel'],
  ['a mini app page', onOwnSite('/~/explore/apps/chess'), 'app'],
  ['muted words', onOwnSite('/~/settings/muted-words'), 'settings'],
  ['a starter pack', onOwnSite('/alice/pack/7'), 'starterPack'],
  ['a contract', onOwnSite('/~/ca/0x1'), 'contract'],
  ['our own site without a title', onOwnSite('/~/settings/muted-words', { title: '' }), 'slim'],
  [
    'a host that only contains ours',
    {
      url: `https://${webHost}.attacker.test/~/settings/muted-words`,
      domain: `${webHost}.attacker.test`,
      title: 'T',
    },
    'slim',
  ],
  ['an X post', { domain: 'x.com', title: 'A on X', description: 'gm' }, 'xPost'],
  ['an X page without a post', { domain: 'x.com', title: 'A on X' }, 'slim'],
  ['a host that ends like X', { domain: 'notx.com', title: 'A on X', description: 'gm' }, 'slim'],
])('%s', (_name, openGraph, kind) => {
  // Slim is enforced for each row, yet own pages and X posts keep their kinds because they are
  // decided before that option is read.
  expect(choose(openGraph, { enforceSlimUrlEmbedRender: true }, true).kind).toBe(kind);
});

test('a large card needs an image, a title and a site with meaningful images', () => {
  // The empty title is deliberate: a large card needs a title that is defined, not one with text.
  const large = { image: 'https://img.test/a.png', title: '', useLargeImage: true };
  expect(choose(large)).toMatchObject({ kind: 'large', picture: large.image, pictureHeight: 152 });
  // An empty image falls back to the logo.
  expect(choose({ ...large, image: '', logo: 'https://img.test/logo.png' })).toMatchObject({
    kind: 'large',
    picture: 'https://img.test/logo.png',
  });
  // A failed picture rules out the large card and is dropped from the slim one too, whereas
  // enforcing slim keeps it.
  expect(choose(large, { hasPictureFailed: true })).toMatchObject({ kind: 'slim', picture: undefined });
  expect(choose(large, { enforceSlimUrlEmbedRender: true })).toMatchObject({
    kind: 'slim',
    picture: large.image,
  });
  expect(choose({ ...large, title: undefined }).kind).toBe('slim');
  expect(choose({ ...large, image: '' }).kind).toBe('slim');
  // The site's fixed name replaces the page's own title, "Deals".
  expect(choose({ ...large, domain: 'www.amazon.com', title: 'Deals' })).toMatchObject({
    kind: 'slim',
    icon: 'amazon',
    title: 'Amazon',
  });
  // Containing "amazon.com" isn't enough, so the page keeps its own title and large card.
  expect(choose({ ...large, domain: 'amazon.com.attacker.test', title: 'Deals' })).toMatchObject({
    kind: 'large',
    title: 'Deals',
  });
});

test('a compact row shows the available page metadata', () => {
  expect(choose({ domain: 'youtube.com', title: '- YouTube' })).toMatchObject({
    title: 'YouTube',
    icon: 'youTube',
  });
  // A title equal to the domain says nothing new, so it is left out and the address becomes the
  // subtitle. The undefined picture passes because toEqual ignores undefined properties.
  expect(choose({ title: 'site.test' })).toEqual({
    kind: 'slim',
    icon: 'link',
    subtitle: 'https://site.test/a',
  });
  // Without a domain the subtitle is empty rather than the address, as the title already fills the
  // row.
  expect(choose({ domain: undefined, title: 'Page' })).toMatchObject({
    title: 'Page',
    subtitle: '',
    icon: 'link',
  });
});

test.each([
  ['Alice (@alice) on X: "gm"', 'Alice', 'alice'],
  ['Simon Xu (@simon) on X', 'Simon Xu', 'simon'],
  ['Simon Xu on X', 'Simon Xu ', undefined],
  ['Bob on X on Twitter', 'Bob on X ', undefined],
  ['Jon Xavier', 'Jon Xavier', undefined],
])('%s', (title, displayName, handle) => {
  // The name keeps its trailing space when there is no handle, because the text is cut right
  // before "on X". With "on Twitter" present, that is the only separator, so "Bob on X " stays
  // whole.
  expect(parseXPost(title)).toEqual({ displayName, handle });
});
