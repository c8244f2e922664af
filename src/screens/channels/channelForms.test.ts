/*
 * Pins down how the channel forms turn edits into an update and which message a proposed key gets.
 * Each update case lays the typed fields over the form made from a record, so the fields it
 * doesn't name count as unchanged.
 */
import { detailsUpdate, keyProblem, toDetailsForm } from './channelForms';

const bare = { key: 'ferns' };
const linked = { ...bare, name: 'Ferns', headerAction: { title: 'Guide', target: 'https://ferns.example' } };

test.each([
  ['nothing, for a record without texts', bare, {}, undefined],
  ['a name that gained a space', linked, { name: 'Ferns ' }, { name: 'Ferns' }],
  ['three lines', bare, { description: ' a\nb\nc ' }, { description: 'a b\nc' }],
  ['a cleared link', linked, { title: '', target: '' }, { headerAction: { title: '', target: '' } }],
  ['half a link', linked, { title: 'Read' }, { headerAction: { ...linked.headerAction, title: 'Read' } }],
])('the update after changing %s', (_, channel, typed, expected) => {
  // For `bare`, the missing texts become empty strings, so an untouched form equals its start and
  // gives undefined.
  const initial = toDetailsForm(channel);
  expect(detailsUpdate(initial, { ...initial, ...typed })).toEqual(expected);
});

/**
 * A verdict for `cats` alone: `cats2` ignores it and has no problem, while `-cats` fails on the
 * pattern.
 */
const taken = { key: 'cats', valid: true, available: false };

test.each([
  ['', undefined],
  ['a--b-', undefined],
  ['-cats', 'Use only a-z, 0-9, and dashes (not at start)'],
  ['café', 'Use only a-z, 0-9, and dashes (not at start)'],
  ['cats', 'Channel name cats is not available'],
  ['cats2', undefined],
])('the problem with the key "%s"', (key, expected) => {
  expect(keyProblem(key, taken)).toBe(expected);
});

test('a key that the viewer owns is not said to be somebody else’s', () => {
  expect(keyProblem('cats', taken, true)).toBe('You already own the channel cats');
});
