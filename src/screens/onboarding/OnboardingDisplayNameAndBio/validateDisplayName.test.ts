import { validateDisplayName } from './validateDisplayName';

test('a display name has 1 to 32 characters', () => {
  const texts = ['', '   ', 'Wren', ' Wren ', 'w'.repeat(32), ` ${'w'.repeat(32)} `, 'w'.repeat(33)];
  expect(texts.map(validateDisplayName)).toEqual([false, false, true, true, true, true, false]);
});
