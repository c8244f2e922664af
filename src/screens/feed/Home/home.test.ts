/*
 * Checks the pure helpers behind the home screen: page order, swipe targets and duration texts.
 * None of them needs a rendered component.
 */
import { formatDuration } from '@/utilities/time';
import { generateDrawerFeedSections, pageOfChannel } from './homePages';
import { followSwipe, noSwipe } from './swipe';

test.each([
  [undefined, ['home', 'following', 'memes', 'cats']],
  ['following', ['following', 'home', 'memes', 'cats']],
  ['cats', ['home', 'following', 'memes', 'cats']],
])('with %s as the default feed, the pages are %j', (defaultFeed, keys) => {
  // The repeated `memes` and the channel named `home` check that a key appears once and that the
  // fixed page wins.
  const feeds = ['memes', 'home', 'cats', 'memes'].map(key => pageOfChannel({ key }));
  expect(generateDrawerFeedSections({ defaultFeed, feeds }).sections.map(({ key }) => key)).toEqual(keys);
});

const swipeOver = (dragged: number[], settled: number[]) => {
  let swipe = { ...noSwipe, state: 'dragging' as const } as typeof noSwipe;
  const targets: (number | undefined)[] = [];
  const follow = (place: number) => {
    const next = followSwipe(swipe, place);
    swipe = next.swipe;
    if (next.target !== undefined) targets.push(next.target);
  };
  dragged.forEach(follow);
  // Stands for the release. The offset and direction of the drag are kept, so the first settled
  // place is compared with the last dragged one.
  swipe = { ...swipe, state: 'settling' };
  settled.forEach(follow);
  return targets;
};

// The backward case needs two dragged places: 0.9 looks like forward movement from the initial
// offset 0, and 0.6 then turns the direction to -1.
test.each([
  ['to the next page', [1.1, 1.4], [1.5, 1.8, 2], [2]],
  ['to the page before', [0.9, 0.6], [0.5, 0.2, 0], [0]],
  ['back to where it came from', [1.1, 1.3], [1.2, 1.1, 1], []],
])('a swipe %s reports its target once, before the pages settle', (_, dragged, settled, targets) => {
  expect(swipeOver(dragged, settled)).toEqual(targets);
});

test.each([
  [8_100_000, '2h 15m'],
  [3_600_000, '1h'],
  [250_000, '4m'],
  [500, '1m'],
])('%d ms is formatted as %s', (duration, text) => expect(formatDuration(duration)).toBe(text));
