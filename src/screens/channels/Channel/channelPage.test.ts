/*
 * Checks stickyLook before, during and after both transitions, including a list pulled below its
 * top.
 */
import { stickyLook } from './channelPage';

test.each([
  [-50, 0, 42],
  [60, 0, 42],
  [79, 0.5, 42],
  [98, 1, 42],
  [144, 1, 21],
  [900, 1, 0],
])('an 80-point sticky header at scroll offset %d', (offset, opacity, titleOffset) => {
  expect(stickyLook(offset, 80)).toEqual({ opacity, titleOffset });
});
