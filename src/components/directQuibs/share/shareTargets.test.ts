/*
 * Checks the selection limit, the order and trimming of the grid, and the recipients of a group
 * message, using small hand-built targets.
 */
import type { ShareTarget } from '@/api/operations/quibs';
import { addressOf, canSelect, gridTargets, targetId, toggleTarget } from './shareTargets';

/**
 * Leaving out the second argument keeps `canSendDirectQuibs` undefined, which the first test
 * expects to count as permission; only an explicit false refuses.
 */
const user = (zun: number, canSendDirectQuibs?: boolean): ShareTarget => ({
  type: 'user',
  content: { user: { zun, viewerContext: { canSendDirectQuibs } } },
});
const twelve = Array.from({ length: 12 }, (_, index) => user(index + 1));

test('neither a thirteenth recipient nor somebody who refuses messages can be selected', () => {
  expect([canSelect(twelve, user(13)), canSelect(twelve, user(1))]).toEqual([false, true]);
  expect([canSelect([], user(1, false)), canSelect([], user(1))]).toEqual([false, true]);
  expect(toggleTarget(twelve, user(13))).toEqual(twelve);
});

test('the grid puts picked people first, once, and keeps the selected ones', () => {
  // Merging gives 13 distinct people: 20, 3, then 1 to 12 without the 3. Two are selected, leaving
  // room for 10 of the 11 others, so 11 is dropped while 12, being selected, stays.
  const grid = gridTargets([user(20), user(3)], twelve, [user(12), user(20)]);
  expect(grid.map(targetId)).toEqual([20, 3, 1, 2, 4, 5, 6, 7, 8, 9, 10, 12]);
});

test("a group's recipients leave out the sender and former members", () => {
  const participants = [1, 2, 3].map(zun => ({ zun }));
  // Of the participants 1, 2 and 3, the first is the sender and the third was removed, which
  // leaves 2.
  const conversation = { conversationId: 'a', isGroup: true, participants, removedZuns: [3] };
  expect(addressOf({ type: 'group-conversation', content: { conversation } }, 1).recipientZuns).toEqual([2]);
});
