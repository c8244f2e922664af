/*
 * Checks which menu rows appear, and in what order, for different viewers, routes and quibs.
 */
import { makeQuib } from '@/testing/makeQuib';
import { moreActionRows } from './moreActionRows';

const author = (viewerContext: object) => ({ author: { zun: 1, viewerContext } });
/**
 * The same number as the author's above, which makes the viewer the author.
 */
const asAuthor = { viewerZun: 1 };

// Each expected string joins rows with spaces and groups with bars, so "bookmark |  | delete"
// means that the middle group is empty.
test.each([
  ['a stranger’s quib in a feed', {}, { routeName: 'Feed' }, 'bookmark why fewer | report mute block | '],
  ['where tipping is allowed', {}, { canTip: true }, 'bookmark tip | report mute block | '],
  ['one’s own', {}, { ...asAuthor, routeName: 'Feed', canTip: true }, 'bookmark |  | delete'],
  ['one’s own on the profile', {}, { ...asAuthor, routeName: 'User' }, 'pinToProfile bookmark |  | delete'],
  [
    'one’s pinned and bookmarked quib',
    { pinned: true, viewerContext: { bookmarked: true } },
    { ...asAuthor, routeName: 'CurrentUser' },
    'unpinFromProfile unbookmark |  | delete',
  ],
  ['a muted author', author({ invisible: true }), {}, 'bookmark | report unmute | '],
  ['a blocked author', author({ invisible: true, blocking: true }), {}, 'bookmark | report unblock | '],
  ['a root embed', { quibType: 'root-embed' }, {}, 'bookmark | report | '],
  ['as an admin', {}, { isAdmin: true }, 'bookmark | hide report mute block | '],
  [
    'as an admin, in a channel',
    { channel: { key: 'walks', name: 'Walks', type: 'channel' as const } },
    { isAdmin: true },
    'bookmark | report mute block | ',
  ],
])('%s', (_, quib, situation, expected) => {
  // By default the viewer is a stranger without special rights and on no named route; a case
  // overrides only what it is about.
  const groups = moreActionRows({
    quib: makeQuib(quib),
    viewerZun: 2,
    isAdmin: false,
    canTip: false,
    ...situation,
  });
  expect(groups.map(rows => rows.join(' ')).join(' | ')).toBe(expected);
});
