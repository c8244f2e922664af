import { quibByteLength, quibCounter } from './quibLength';

test.each([
  ['surrounding white space', ' \n é€a \n', 6],
  ['emoji', '🦉'.repeat(80), 320],
  ['a lone surrogate', 'a\ud83e', 4],
])('the length of a text with %s', (_, text, bytes) => {
  expect(quibByteLength(text)).toBe(bytes);
});

const ring = (fill: number, isWarning = false) => ({ kind: 'ring', fill: expect.closeTo(fill), isWarning });

test.each([
  [245, 320, ring(245 / 320)],
  [246, 320, ring(246 / 320 - 0.04, true)],
  [295, 320, { kind: 'number', left: 25 }],
  [321, 320, { kind: 'number', left: -1 }],
  [319, 1024, ring(319 / 320 - 0.04)],
  [320, 1024, ring(320 / 1024)],
  [950, 1024, ring(950 / 1024 - 0.04, true)],
  [999, 1024, { kind: 'number', left: 25 }],
])('the counter at %i of %i bytes', (length, longQuibByteLimit, counter) => {
  expect(quibCounter(length, { regularQuibByteLimit: 320, longQuibByteLimit })).toEqual(counter);
});
