import { hasValidChecksum, isRecoveryPhrase, readTypedPhrase } from './recoveryPhrase';

const seeded = 'test test test test test test test test test test test junk';
const long = `${'abandon '.repeat(23)}art`;

test.each([
  ['nothing', '', { isValid: false }],
  ['too few words', 'test test', { isValid: false }],
  ['too many words, one of them unknown', `${seeded} jnk`, { isValid: false }],
  ['words on lines of their own', seeded.replaceAll(' ', '\r\n'), { phrase: seeded, isValid: true }],
  ['a numbered list', long.replace(/\w+/g, (word, at) => `${at}. ${word},`), { phrase: long, isValid: true }],
  ['12 words', seeded, { phrase: seeded, isValid: true }],
  ['24 words', long, { phrase: long, isValid: true }],
  [
    'capitals and spare spaces',
    `  ${seeded.toUpperCase().replace(' ', '   ')} `,
    { phrase: seeded, isValid: true },
  ],
  [
    'one wrong word',
    seeded.replace('junk', 'jnk'),
    { isValid: false, message: 'The following word is not valid:\njnk' },
  ],
  [
    'two wrong words',
    seeded.replace('junk', 'jnk').replace('test', 'te5t'),
    { isValid: false, message: 'The following words are not valid:\nte5t, jnk' },
  ],
])('typed: %s', (_, text, expected) => {
  const { phrase, ...verdict } = readTypedPhrase(text);
  expect({ ...verdict, phrase: verdict.isValid ? phrase : undefined }).toEqual(expected);
});

test('an invalid phrase does not produce a key', () => {
  const others = ['', ' ', '{}', 'test', seeded.toUpperCase(), `${seeded}\n`, seeded.replace('junk', 'jnk')];
  expect(others.filter(isRecoveryPhrase)).toEqual([]);
  expect(isRecoveryPhrase(seeded)).toBe(true);
});

test('the checksum detects a wrong word', () => {
  expect([seeded, long, seeded.replace('junk', 'jungle')].map(hasValidChecksum)).toEqual([true, true, false]);
});
