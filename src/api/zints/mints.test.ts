/*
 * Notes a mint and moves a mocked clock to see how long it is still found.
 */
import { findStartedMint, noteStartedMint } from './mints';

test('a mint whose end was never shown is in the way of the next one for a day at most', () => {
  const token = { chain: 'base', contractAddress: '0xa' };
  const start = Date.now();
  const clock = jest.spyOn(Date, 'now');
  const findAfter = (hours: number) => {
    clock.mockReturnValue(start + hours * 60 * 60 * 1000);
    return findStartedMint(token);
  };
  noteStartedMint(token, 'workflow');
  expect(findAfter(20)).toBe('workflow');
  // Each opening notes it again.
  noteStartedMint(token, 'workflow');
  // The second note was made at hour 20. Had it restarted the day, only 5 hours would have passed
  // here and the mint would still be found.
  expect(findAfter(25)).toBeUndefined();
  clock.mockRestore();
});
