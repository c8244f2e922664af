/*
 * Pins down which usernames are valid and which text is shown for a name and its availability.
 */
import { describeUsername, isUsernameValid } from './username';

test('names that the registry accepts', () => {
  // Covers the edges: one character, a leading digit, trailing and double hyphens, and exactly 16
  // letters. The last bad name has 17.
  const good = ['a', '7', 'wren-', 'a--b', '0-1', 'abcdefghijklmnop'];
  const bad = [
    '',
    '-wren',
    'wren_lee',
    'wren.lee',
    'wren lee',
    'Wren',
    'wrén',
    'wren\n',
    'abcdefghijklmnopq',
  ];
  expect(good.filter(name => !isUsernameValid(name))).toEqual([]);
  expect(bad.filter(isUsernameValid)).toEqual([]);
});

// The invalid names are marked available to show that length and form are judged first.
test.each([
  ['', undefined, 'Up to 16 characters. It cannot be changed later.'],
  ['a-name-of-17-long', 'available', 'Username must be less than 16 characters.'],
  ['wren_lee', 'available', expect.stringMatching(/^Username may only include/)],
  ['wren', undefined, undefined],
  ['wren', 'available', 'This username is available'],
  ['wren', 'taken', 'This username is not available'],
] as const)('the hint for "%s", which is %s', (name, availability, text) => {
  expect(describeUsername(name, availability)?.text).toEqual(text);
});
