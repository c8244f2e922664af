/*
 * Checks which pairs of messages are grouped, by laying each row's changes over the same base
 * message, first for the previous and then for the current one.
 */
import { directQuibsAreInSameGroup } from './localMessages';

/**
 * Local time, five minutes before midnight: 299 and 301 seconds later are two seconds apart, but
 * on different days.
 */
const timestamp = new Date(2026, 0, 1, 23, 55).getTime();
const first = { address: '0xa', messageType: 'text', timestamp };

test.each([
  ['just under three minutes later', {}, { timestamp: timestamp + 179_999 }, true],
  ['three minutes later', {}, { timestamp: timestamp + 180_000 }, false],
  ['earlier', {}, { timestamp: timestamp - 1 }, false],
  ['after midnight', { timestamp: timestamp + 299_000 }, { timestamp: timestamp + 301_000 }, false],
  ['still being sent', {}, { timestamp: 0, localTimestamp: timestamp + 1 }, true],
  ['from somebody else', {}, { address: '0xb' }, false],
  ['unreadable', {}, { messageType: 'decrypt-failed' }, false],
])('a message that is %s', (_, previous, current, isGrouped) => {
  expect(directQuibsAreInSameGroup({ ...first, ...previous }, { ...first, ...current })).toBe(isGrouped);
});
