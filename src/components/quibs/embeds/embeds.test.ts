/*
 * Pins down the pure planning behind quib bodies and embeds: which blocks appear and in what
 * order, how text and links are shortened, and how large media is drawn. Nothing is rendered; each
 * test feeds small made-up records to a planner and compares plain values. The numbers here are
 * the quickest reference for the layout rules.
 */
import { getQuibURL } from '@/routing/getQuibURL';
import { makeEmbeds, makeQuib } from '@/testing/makeQuib';
import { planBody } from '../body/planBody';
import { imageRowMaxHeight, planImageCells } from './imageRow';
import { planEmbeds } from './planEmbeds';
import { quotedText } from './quotedText';
import { videoAspectRatio, videoMaxHeight } from './videoBox';

/**
 * Builds the smallest url embed; more adds the fields that turn a link into a frame or a mini app.
 */
const link = (url: string, more = {}) => ({ openGraph: { url, ...more } });
const image = { url: 'https://img.test/a.png', sourceUrl: 'https://img.test/a.png' };
const video = { sourceUrl: 'https://video.test/a.m3u8' };
const groupInvite = { inviteCode: 'x', name: 'Friends' };

test('embeds have a fixed order, and are compact when there are several', () => {
  const quoted = makeQuib();
  const blocks = planEmbeds(
    makeEmbeds({
      images: [image, image],
      videos: [video, video],
      urls: [
        link('https://a.test'),
        link(getQuibURL({ quibUsername: 'alice', quibHash: quoted.hash })),
        link('https://app.test', { domain: 'app.test', frame: {}, frameEmbedNext: { frameEmbed: {} } }),
        link('https://frame.test', { frame: {} }),
      ],
      unknowns: [
        { source: 'https://lost.test/x' },
        { source: 'https://written.test/x' },
        { source: 'chain://lost' },
      ],
      quibs: [quoted],
      groupInvites: [groupInvite],
    }),
    'see written.test/x',
  );
  // Two images share a block, while the second video is dropped. The link to the quoted quib gives
  // no block of its own, and one of the three unknown sources remains. Kinds without a slim field
  // show up as undefined.
  expect(blocks.map(block => [block.kind, 'slim' in block ? block.slim : undefined])).toEqual([
    ['images', undefined],
    ['video', undefined],
    ['link', true],
    ['miniApp', undefined],
    ['link', true],
    ['unsupported', undefined],
    ['quote', true],
    ['groupInvite', undefined],
  ]);
});

test('a lone quote is rendered in full, even where links must be compact', () => {
  // The same quib fills each place, since only the number of quotes matters.
  const slimOf = (quibs: number) =>
    planEmbeds(makeEmbeds({ quibs: Array(quibs).fill(makeQuib()) }), '', { enforceSlimUrlEmbedRender: true });
  expect(slimOf(1)).toMatchObject([{ slim: false }]);
  expect(slimOf(2)).toMatchObject([{ slim: true }, { slim: true }]);
});

// Only a trailing address is removed: the first of two equal ones stays. White space goes from the
// end but not from the start, and a processed text replaces the stored one.
test.each([
  [' hello \n', {}, ' hello'],
  [`word ${image.sourceUrl}`, { images: [image] }, 'word'],
  ['https://a.test and https://a.test', { urls: [link('https://a.test')] }, 'https://a.test and'],
  ['stored https://a.test', { urls: [link('https://a.test')], processedQuibText: 'processed ' }, 'processed'],
])('%j with its trailing embed rendered below reads %3$j', (text, embeds, expected) => {
  expect(planBody({ text, embeds: makeEmbeds(embeds), limit: 320, mayCut: true }).quibText).toBe(expected);
});

test('only texts that are clearly longer than the limit are truncated', () => {
  const cutAt = (length: number, mayCut = true) =>
    planBody({ text: 'x'.repeat(length), embeds: undefined, limit: 320, mayCut }).cutAt;
  // The limit has a margin of ten: 330 characters stay whole and 331 are cut back to 320, unless
  // cutting is not allowed.
  expect([cutAt(330), cutAt(331), cutAt(331, false)]).toEqual([undefined, 320, undefined]);
});

// A quote has no link cards, so an address in mid-sentence is repeated at the end. A frame's
// address goes, an empty one adds nothing, and a long one is shortened to 30 characters: 27 of its
// own and three dots.
test.each([
  ['https://a.test', [link('https://a.test')], 'https://a.test'],
  ['in https://a.test it', [link('https://a.test')], 'in https://a.test it https://a.test'],
  ['play https://f.test', [link('https://f.test', { frame: {} })], 'play'],
  ['not cut', [link('')], 'not cut'],
  ['see', [link(`https://long.test/${'x'.repeat(20)}`)], 'see https://long.test/xxxxxxxxx...'],
])('quoting %j', (text, urls, expected) => {
  expect(quotedText(makeQuib({ text, embeds: makeEmbeds({ urls }) }), 320)).toBe(expected);
});

test('images and videos are as tall as their aspect ratio and the window allow', () => {
  // No images count like one square image, 294. A ratio of 0.9 is allowed 294 / 0.9, about 327. In
  // a quote a square gets 300, or the window's 200 when that is smaller.
  expect([
    imageRowMaxHeight([1], 390),
    imageRowMaxHeight([2], 390),
    imageRowMaxHeight([0.9], 390),
    imageRowMaxHeight([1, 1], 390),
    imageRowMaxHeight([], 390),
    imageRowMaxHeight([0.1], 390, 'focused'),
    imageRowMaxHeight([1], 390, 'quote'),
    imageRowMaxHeight([1], 200, 'quote'),
  ]).toEqual([294, 390, 294 / 0.9, 300, 294, 2000, 300, 200]);
  expect(videoMaxHeight(1, 390, false)).toBe(294);
  expect([videoAspectRatio({ width: 4, height: 2 }), videoAspectRatio({ width: 4 })]).toEqual([2, 16 / 9]);
});

test('images of any aspect ratio fill a grid without gaps', () => {
  const cells = (...aspectRatios: number[]) =>
    planImageCells(aspectRatios).map(({ isWide, aspectRatio }) => [isWide ? 'wide' : 'half', aspectRatio]);
  expect(cells(0.5)).toEqual([['wide', 0.5]]);
  expect(cells(2, 0.5)).toEqual([
    ['half', 0.5],
    ['half', 0.5],
  ]);
  // All rows come out equally tall. In a grid of width 400 a half is 200 / (4 / 3) = 150 high, and
  // the wide cell is 400 / (8 / 3) = 150 as well.
  expect(cells(2, 0.5, 1)).toEqual([
    ['half', 4 / 3],
    ['half', 4 / 3],
    ['wide', 8 / 3],
  ]);
});
