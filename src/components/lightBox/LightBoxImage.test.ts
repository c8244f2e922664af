/*
 * Checks how an image and its metadata become an address, a placeholder and a size, and how that
 * size is fitted into a window.
 */
import { Platform } from 'react-native';
import { addressOf, describeImage, fitInside } from './LightBoxImage';

const original = 'https://example.org/large.png';
const thumbnail = 'https://example.org/small.png';

test.each([
  ['a bare URL', original, undefined, { width: 0, height: 0 }],
  [
    'an image of unknown size',
    { original, thumbnail, width: 0, aspectRatio: 1 },
    thumbnail,
    { width: 0, height: 0 },
  ],
  [
    'a wide one',
    { original, thumbnail, width: 1200, aspectRatio: 1.5 },
    thumbnail,
    { width: 1200, height: 800 },
  ],
  [
    'a very wide one',
    { original, thumbnail, width: 1200, aspectRatio: 3 },
    undefined,
    { width: 1200, height: 400 },
  ],
  [
    'one without an aspect ratio',
    { original, thumbnail, width: 0, aspectRatio: 0 },
    thumbnail,
    { width: 0, height: 0 },
  ],
])('on Android %s', (_name, image, expectedThumbnail, size) => {
  jest.replaceProperty(Platform, 'OS', 'android');
  // The height is the width divided by the ratio: 1200 / 1.5 = 800 keeps the thumbnail, but 1200 /
  // 3 = 400 is less than half the width and drops it. A ratio of 0 gives a height of 0 instead of
  // a division by zero.
  expect(describeImage(image)).toEqual({ address: original, thumbnail: expectedThumbnail, size });
  expect(addressOf(image)).toBe(original);
});

test('an image is fitted into the window without cropping', () => {
  const window = { width: 390, height: 844 };
  // The width is the tighter limit: 390 / 1200 = 0.325, and 800 × 0.325 = 260.
  expect(fitInside({ width: 1200, height: 800 }, window)).toEqual({ width: 390, height: 260 });
  expect(fitInside({ width: 100, height: 844 }, window)).toEqual({ width: 100, height: 844 });
  expect(fitInside({ width: 0, height: 0 }, window)).toEqual(window);
});
