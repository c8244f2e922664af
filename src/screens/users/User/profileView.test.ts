import { getProfileShare, headerFlags, qualityTitle, shortPlace } from './profileView';

const streak = { channel: { key: 'walks' }, streakCount: 3 };

test.each([
  ['the own profile', {}, true, [true, false, false]],
  ['a stranger without followers', { followerCount: 0, connectedAccounts: [] }, false, [false, true, false]],
  ['a user with a streak', { streak, followerCount: 2 }, false, [true, true, true]],
  ['a muted user', { streak, viewerContext: { invisible: true } }, false, [false, false, true]],
])('chips, actions and known followers of %s', (_, fields, isOwn, expected) => {
  const { hasChips, hasActions, hasFollowersYouKnow } = headerFlags({ zun: 2, ...fields }, isOwn);
  expect([hasChips, hasActions, hasFollowersYouKnow]).toEqual(expected);
});

test.each([
  ['Austin, TX, USA', 'Austin'],
  ['Oslo, Norway', 'Oslo, Norway'],
  ['a,b,c', 'a,b,c'],
  ['Austin, TX,\nUSA, Earth', 'Austin, TX,\nUSA, Earth'],
])('%j is shown as %j', (description, shown) => expect(shortPlace(description)).toBe(shown));

test('a user without a username is shared by zun', () => {
  expect(getProfileShare({ zun: 7 })).toEqual({ title: 'Brimlark', url: 'vellomire://profiles/7' });
});

test('the quality title leaves out a badness of 0', () => {
  const titles = [qualityTitle('low', 40), qualityTitle('low', 0), qualityTitle(undefined, undefined)];
  expect(titles).toEqual(['Low (40)', 'Low', 'Unknown']);
});
