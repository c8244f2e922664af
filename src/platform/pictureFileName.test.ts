/*
 * Checks the name made from a URL's last segment: a lower-case `.png` or `.jpeg` ending stays,
 * others get `.png` added, and an empty segment gets a fixed name.
 */
import { pictureFileName } from './pictureFileName';

test.each([
  ['https://example.org/a/photo.jpeg', 'photo.jpeg'],
  ['https://example.org/a/photo.png', 'photo.png'],
  ['https://example.org/a/photo.jpg', 'photo.jpg.png'],
  ['https://example.org/a/photo.PNG', 'photo.PNG.png'],
  ['https://example.org/a/', 'brimlark_image.png'],
  ['https://example.org/a/photo.png?w=2&h=%2e%2e', 'photo.png_w_2_h__2e_2e.png'],
  ['https://example.org/a/..\\..\\x y', '.._.._x_y.png'],
])('%s is stored as %s', (address, name) => {
  expect(pictureFileName(address)).toBe(name);
});
