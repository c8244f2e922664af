/*
 * Checks how texts are split into segments, mostly through a table of texts with their expected
 * pieces. The separate tests cover host checks, truncation, image removal, lossless output and the
 * choice of links for previews. The helpers supply known mentions and flatten segments into short
 * arrays, which keeps the expectations readable.
 */
import { webOrigin } from '@/settings';
import { matchUrls } from './linkFinder';
import { type LinkifyInput, linkifyText } from './linkifyText';

/**
 * Twenty times "ab" gives 40 hex digits, exactly what the finder requires after "0x".
 */
const contract = `0x${'ab'.repeat(20)}`;

const link = (text: string, input: Partial<LinkifyInput> = {}) =>
  linkifyText({ text, mentions: ['alice', 'vitalik.eth'], channelMentions: ['memes'], ...input });

/** Each segment as its kind, display text and target. */
const pieces = (text: string, input?: Partial<LinkifyInput>) =>
  link(text, input).segments.map(segment => {
    if (segment.kind === 'plain') return segment.shown;
    // The rest keeps the property order of the segment, so expectations depend on it: a contract
    // lists its target before its address.
    const { kind, shown, ...rest } = segment;
    return [kind, shown, ...Object.values(rest)];
  });

const cases: [text: string, expected: unknown[], input?: Partial<LinkifyInput>][] = [
  ['gm @alice!', ['gm ', ['user', '@alice', 'alice'], '!']],
  ['gm @Alice', ['gm ', ['user', '@Alice', 'alice']]],
  ['@vitalik.eth says', [['user', '@vitalik.eth', 'vitalik.eth'], ' says']],
  ['gm @bob and @@alice', ['gm ', '@bob', ' and @@alice']],
  ['mail@alice, (@alice)', ['mail@alice, (', ['user', '@alice', 'alice'], ')']],
  ['see /memes and /other, 1/2', ['see ', ['channel', '/memes', 'memes'], ' and ', '/other', ', 1/2']],
  ['$DEGEN for $5', [['token', '$DEGEN', `${webOrigin}/~/token/DEGEN`], ' for $5']],
  [`buy ${contract}`, ['buy ', ['contract', contract, `${webOrigin}/~/ca/${contract}`, contract]]],
  [`buy ${contract}`, ['buy ', contract], { tokenMentions: [] }],
  [`${contract}beef`, [['contract', contract, `${webOrigin}/~/ca/${contract}`, contract], 'beef']],
  ['try it.dev/docs now', ['try ', ['web', 'it.dev/docs', 'http://it.dev/docs'], ' now']],
  ['try test.xn--p1ai', ['try ', ['web', 'test.xn--p1ai', 'http://test.xn--p1ai']]],
  [
    'https://example.org/a/very/long/path?q=1',
    [['web', 'example.org/a/very/long/...', 'https://example.org/a/very/long/path?q=1']],
  ],
  [
    `vellomire://quibs/alice/${'0'.repeat(20)}`,
    [['internal', `vellomire://quibs/al...${'0'.repeat(10)}`, `vellomire://quibs/alice/${'0'.repeat(20)}`]],
  ],
  ['//it.dev/docs', [['web', '//it.dev/docs', 'https://it.dev/docs']]],
  // These can't be opened.
  ['chain://eip155:1/erc721:0xab/7', ['chain://eip155:1/erc721:0xab/7']],
  ['ftp://it.dev/docs', ['ftp://it.dev/docs']],
];

test.each(cases.map(([text, expected, input = {}]) => ({ text, expected, input })))(
  '$text',
  ({ text, expected, input }) => {
    expect(pieces(text, input)).toEqual(expected);
  },
);

test("token and contract links are only recognized on the app's own host", () => {
  const foreign = `https://other.test/~/ca/${contract}`;
  expect(pieces(foreign, { tokenMentions: [] })).toEqual([['web', 'other.test/~/ca/0xababa...', foreign]]);

  // The mention is in upper case to show that addresses are compared without regard to case. The
  // link is displayed as its bare address because its text contains slashes.
  const own = `${webOrigin}/~/ca/${contract}`;
  expect(pieces(own, { tokenMentions: [contract.toUpperCase()] })).toEqual([
    ['contract', contract, own, contract],
  ]);
});

test('a truncated link keeps its full target, and no character is split', () => {
  // The URL spans positions 7 to 33, so a cut at 31 drops its last two digits from the display but
  // not from the target.
  const text = 'Pay at https://pay.test/pay/12345 now';
  expect(pieces(text, { cutAt: 31 })).toEqual([
    'Pay at ',
    ['web', 'pay.test/pay/123', 'https://pay.test/pay/12345'],
    '...',
  ]);
  // The emoji takes two UTF-16 units, at 3 and 4. A cut at 4 would fall between them, so the whole
  // emoji is dropped.
  expect(pieces('gm 🌞 all', { cutAt: 4 })).toEqual(['gm ', '...']);
});

test('image URLs are removed from the text only if the image is rendered', () => {
  // The upper-case extension and the query must not hide that this is an image.
  const image = 'https://img.test/cat.PNG?w=1';
  expect(link(` ${image}\n`)).toMatchObject({ hasOnlyImages: true, imageTargets: [image] });
  expect(link(`${image} cat`, { renderedImages: [image] })).toMatchObject({
    hasOnlyImages: false,
    segments: [{ kind: 'plain', shown: ' cat' }],
  });
  // An empty list means that no image is rendered elsewhere, unlike a missing list, which means
  // that all are.
  expect(pieces(image, { renderedImages: [] })).toEqual([['web', 'img.test/cat.PNG?w=1', image]]);
});

test('without truncation the segments join to the original text', () => {
  const text = `@alice /memes ${contract} ${webOrigin}/~/ca/${contract} https://example.org/a/very/long/path/indeed a@b.org https://img.test/a.png`;
  // Each option turns off one change of the text: replacing contract links by addresses,
  // shortening the app's own links, shortening web links, and removing images.
  const { segments } = link(text, {
    options: {
      textChangeAllowed: false,
      skipVellomireLinkTruncate: true,
      skipURLTruncates: true,
      treatImageUrlsAsLinks: true,
    },
  });
  expect(segments.map(({ shown }) => shown).join('')).toBe(text);
});

test('web links get previews, mentions and e-mail addresses do not', () => {
  // "$GM" is dropped because of its sign, the other four because of the prefixes of their URLs.
  expect(matchUrls({ text: '@alice $GM /memes a@b.org mailto:a@b.org https://example.org/x' })).toEqual([
    'https://example.org/x',
  ]);
});
