/*
 * Checks, for a header 200 high, where an inactive tab lines up and where a released header comes
 * to rest.
 */
import { getAlignedOffset, getSnapOffset } from './collapsing';

test.each([
  ['follows a partly collapsed header', 0, 120, 120],
  ['gives up its position when the header opens', 900, 120, 120],
  ['starts below a closed header', 0, 700, 200],
  ['keeps its position under a closed header', 900, 700, 900],
  ['keeps its position under a header closed to the nearest pixel', 900, 199.7, 900],
  ['ignores a pull to refresh', 50, -80, 0],
])('an inactive tab %s', (_, offset, scrollY, expected) => {
  expect(getAlignedOffset(offset, scrollY, 200)).toBe(expected);
});

// With a threshold of 0.5 the turning point is 100: 99 opens the header and 100 closes it, while
// 199.7 already counts as closed.
test('only a partly collapsed header snaps', () => {
  const targets = [-30, 0, 99, 100, 199.7, 600].map(scrollY => getSnapOffset(scrollY, 200, 0.5));
  expect(targets).toEqual([undefined, undefined, 0, 200, undefined, undefined]);
});
