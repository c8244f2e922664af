/*
 * Checks the frame arithmetic in a window of 400 by 800.
 */
import { coverBox, fullScreenBox } from './videoFrame';

const window = { width: 400, height: 800 };

test.each([
  ['a wide video', 2, { x: 0, y: 300, width: 400, height: 200 }],
  ['a tall one', 0.25, { x: 100, y: 0, width: 200, height: 800 }],
  ['one of unknown shape', 0, { x: 0, y: 200, width: 400, height: 400 }],
])('%s is fitted to the window', (_name, aspectRatio, box) => {
  expect(fullScreenBox(aspectRatio, window)).toEqual(box);
});

test('the expanding video starts on top of the inline one', () => {
  // The opened box is 400 by 200 around (200, 400). The inline one is half that size around (120,
  // 150).
  const opened = fullScreenBox(2, window);
  expect(coverBox(opened, { x: 20, y: 100, width: 200, height: 100 })).toEqual({
    translateX: 120 - 200,
    translateY: 150 - 400,
    scale: 0.5,
  });
});
