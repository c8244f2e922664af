/*
 * Checks the channel permission rules as tables, where each case lists the full set of granted
 * abilities, so one that is granted by mistake fails too.
 */
import { quibAbilities, userAbilities } from './abilities';

/**
 * Turns { canPinQuib: true, canHideQuib: false } into "PinQuib". Names keep the order of the
 * object's keys, so the expected strings must follow that order.
 */
const granted = (flags: Record<string, boolean>) =>
  Object.keys(flags)
    .filter(name => flags[name])
    .map(name => name.slice('can'.length))
    .join(' ');

// The viewer is user 1 and the target user 2, so these cases depend on roles and the ban alone.
test.each([
  ['owner', 'none', false, 'AddAsModerator AddAsMember BanFromChannel'],
  ['owner', 'member', false, 'AddAsModerator RemoveAsMember BanFromChannel'],
  ['owner', 'moderator', false, 'RemoveAsModerator'],
  ['owner', 'none', true, 'UnbanFromChannel'],
  ['moderator', undefined, false, 'AddAsMember BanFromChannel'],
  ['moderator', 'moderator', false, ''],
  ['moderator', 'owner', false, ''],
  ['member', 'none', true, ''],
] as const)('%s over %s (banned: %s)', (viewerRole, targetRole, targetBanned, expected) => {
  const abilities = userAbilities({ viewerZun: 1, viewerRole, targetZun: 2, targetRole, targetBanned });
  expect(granted(abilities)).toBe(expected);
});

/**
 * The author is a member in each case with a channel. Their own quib still grants nothing over the
 * user, because the author is the viewer.
 */
const channel = { key: 'chess', authorContext: { role: 'member' } };

test.each([
  ["a member's quib", { channel, author: { zun: 2 } }, 'RemoveAsMember BanFromChannel PinQuib HideQuib'],
  ['their own quib', { channel, author: { zun: 1 } }, 'PinQuib HideQuib'],
  ['their own reply', { channel, author: { zun: 1 }, parentHash: '0x1' }, 'HideQuib'],
  ['a quib without a channel', { author: { zun: 2 } }, ''],
])('a moderator over %s', (_, quib, expected) => {
  expect(granted(quibAbilities({ viewerZun: 1, viewerRole: 'moderator', quib }))).toBe(expected);
});
