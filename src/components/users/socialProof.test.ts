import { getSocialProof } from './socialProof';

test.each([
  [1, '@ann follows'],
  [2, '@ann and 1 other follow'],
  [5, '@ann and 4 others follow'],
])('of %d followers you know one is named', (totalCount, text) => {
  const followersYouKnow = { users: [{ zun: 1, username: 'ann' }], totalCount };
  expect(getSocialProof({ zun: 2, viewerContext: { followedBy: true, followersYouKnow } })).toBe(text);
});

test('a followee without a username is named by zun', () => {
  const followersYouKnow = { users: [{ zun: 7 }], totalCount: 1 };
  expect(getSocialProof({ zun: 2, viewerContext: { followersYouKnow } })).toBe('!7 follows');
});

test('without mutual followers it says that the user follows the viewer', () => {
  expect(getSocialProof({ zun: 2, viewerContext: { followedBy: true } })).toBe('Follows you');
  expect(getSocialProof({ zun: 2 })).toBeUndefined();
});
