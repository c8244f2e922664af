/*
 * Checks how freeInvites counts open codes and places left to create.
 */
import { freeInvites } from './freeInvites';

const open = { code: 'abc', state: 'valid' };

// In the last case a claimed invite and one without a code use up both places, yet neither is
// shown.
test.each([
  [3, [open], { openCodes: ['abc'], toCreate: 2, shown: 3 }],
  [0, [open], { openCodes: ['abc'], toCreate: 0, shown: 1 }],
  [
    2,
    [
      { ...open, state: 'claimed' },
      { ...open, code: '' },
    ],
    { openCodes: [], toCreate: 0, shown: 0 },
  ],
])('%i allotted and %j created', (allotted, invites, expected) => {
  expect(freeInvites(allotted, invites)).toEqual(expected);
});
