import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import type { DirectQuibGroupInviteRecord } from '@/api/records/DirectQuibGroupInvite';
import type { UserRecord } from '@/api/records/UserRecord';
import { inviteResults } from '@/components/directQuibs/groups/members';
import { detailsMembers, isLastAdmin } from './Details/details';
import { canJoin } from './GroupInvite/inviteStatus';
import { collectionId, collectionText, inviteChanged } from './GroupInviteLink/criteria';

const users = (...zuns: number[]) => zuns.map(zun => ({ zun }) as UserRecord);

const group = (fields: Partial<DirectQuibConversation>): DirectQuibConversation => ({
  conversationId: 'group',
  isGroup: true,
  participants: users(1, 2, 3),
  adminZuns: [1],
  viewerContext: { access: 'admin' },
  ...fields,
});

test('details list the viewer, those invited, admins and the rest, each once and nobody who was removed', () => {
  const conversation = group({ participants: users(1, 2, 3, 4, 5), adminZuns: [4, 5], removedZuns: [5] });
  const { listed, memberCount } = detailsMembers(conversation, 3, users(9, 2));
  expect(listed.map(({ user, standing }) => `${user.zun} ${standing}`)).toEqual([
    '3 member',
    '9 invited',
    '4 admin',
    '1 member',
    '2 member',
  ]);
  expect(memberCount).toBe(4);
});

test.each<[string, Partial<DirectQuibConversation>, boolean]>([
  ['the only admin', {}, true],
  ['one of two admins', { adminZuns: [1, 2] }, false],
  ['an admin whose fellow admin was removed', { adminZuns: [1, 2], removedZuns: [2] }, true],
  ['the last member', { removedZuns: [2, 3] }, false],
  ['one of a pair', { isGroup: false }, false],
])('whether %s has to name another admin before leaving', (_, fields, expected) => {
  expect(isLastAdmin(group(fields))).toBe(expected);
});

test.each<[DirectQuibGroupInviteRecord, boolean]>([
  [{}, true],
  [{ conversationId: undefined }, false],
  [{ criteria: { followers: 'everyone' } }, true],
  [{ criteria: { followers: 'everyone' }, meetsCriteria: { followers: false } }, false],
  [{ criteria: { followers: 'follows' } }, false],
  [{ criteria: { followers: 'follows', hasCollectionIds: [] }, meetsCriteria: { followers: true } }, true],
  [{ criteria: { hasCollectionIds: ['owls'] } }, false],
  [{ criteria: { hasCollectionIds: ['owls'] }, meetsCriteria: { hasCollectionIds: true } }, true],
])('the invite %j can be used: %s', (invite, expected) => {
  expect(canJoin({ conversationId: 'group', ...invite })).toBe(expected);
});

test.each([
  ['see https://www.opensea.io/collection/Night_owls-2?tab=items', 'Night_owls-2'],
  [' eip155:8453:0xAb12:7 ', 'eip155:8453:0xAb12:7'],
  ['https://openseaxio/collection/owls', undefined],
  ['owls', undefined],
])('the collection in %j is %j, and survives reopening the form', (text, id) => {
  expect(collectionId(text)).toBe(id);
  expect(collectionId(collectionText({ hasCollectionIds: id ? [id] : [] }))).toBe(id);
});

test('an empty collection list is no change, an explicit "everyone" is', () => {
  expect(inviteChanged({}, { hasCollectionIds: [] })).toBe(false);
  expect(inviteChanged({}, { followers: 'everyone' })).toBe(true);
  expect(inviteChanged({ hasCollectionIds: ['owls'] }, { hasCollectionIds: ['cats'] })).toBe(true);
});

test('people to invite: matching names first, and no current members', () => {
  const found = ['bob', 'alice', 'alma', 'alan'].map((username, zun) => ({ zun, username }) as UserRecord);
  expect(inviteResults(found, 'Al', [2]).map(({ username }) => username)).toEqual(['alice', 'alan', 'bob']);
});
