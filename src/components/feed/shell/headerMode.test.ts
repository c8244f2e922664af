/*
 * Checks how far a drag hides the header and where it settles, with 0 for visible and 1 for
 * hidden.
 */
import { headerModeAtRest, headerModeOnScroll } from './headerMode';

// The height is 94: from 300 to 347 is 47 down, or half of it, and 206 is exactly 94 up.
test.each([
  ['half its height down hides half of it', { y: 300, mode: 0 }, 347, 0.5],
  ['far down hides it fully', { y: 300, mode: 0 }, 500, 1],
  ['up by its height shows it fully', { y: 300, mode: 1 }, 206, 0],
])('while scrolling, %s', (_, start, y, mode) => {
  expect(headerModeOnScroll(start, y, 94)).toBe(mode);
});

// A height of 0 must not lead to a division by zero.
test('an unmeasured header does not move', () => {
  expect(headerModeOnScroll({ y: 0, mode: 0 }, 50, 0)).toBe(0);
});

test.each([
  ['visible near the top', { y: 80, mode: 0.9 }, 0],
  ['hidden after a scroll down', { y: 500, mode: 0.2 }, 1],
  ['hidden when a scroll up showed less than half', { y: 380, mode: 0.7 }, 1],
  ['visible when a scroll up showed more than half', { y: 340, mode: 0.3 }, 0],
])('settles %s', (_, end, mode) => {
  expect(headerModeAtRest({ y: 400, mode: 0 }, { ...end, headerHeight: 94 })).toBe(mode);
});
