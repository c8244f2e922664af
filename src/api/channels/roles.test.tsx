/*
 * Tests the writes that change roles in a channel, for the viewer and for other people. The table
 * test sends each write without a stubbed response, so it is refused, and compares the cache
 * before, during and after. The others cover the management list, responses that are lost or
 * incomplete, and entries that hold only a part of a channel. Most go through one setup that fills
 * the user app context and, if given, the viewer context of the channel.
 */
import { act } from 'react';
import { buildUserAppContextKey } from '@/api/app/userAppContext';
import { globalChannels } from '@/api/cache/globalCaches';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import type { UserAppContextRecord } from '@/api/records/UserAppContextRecord';
import { renderWithApi, type StubResponses } from '@/testing/renderWithApi';
import {
  useInviteToModerateChannel,
  useJoinChannelViaCode,
  useResetChannelInviteCode,
  useRespondToChannelInvite,
} from './channelInvites';
import { useRemoveChannelMember, useRemoveChannelModerator } from './channelModeration';
import { buildChannelDetailsKey, useNonSuspenseChannelFromGlobalCache } from './channels';
import { buildChannelUsersForManagementKey } from './channelUsers';
import { useCreateChannel } from './ownedChannels';

const useWrites = () => ({
  create: useCreateChannel(),
  join: useJoinChannelViaCode(),
  respond: useRespondToChannelInvite(),
  inviteModerator: useInviteToModerateChannel(),
  resetCode: useResetChannelInviteCode(),
  removeMember: useRemoveChannelMember(),
  removeModerator: useRemoveChannelModerator(),
});

const channelKey = 'ferns';
/**
 * What any role brings in the channel entry. Taking one also follows the channel, so `following`
 * belongs here too.
 */
const joined = { isMember: true, canQuib: true, following: true };
const outside = { isMember: false, canQuib: false, following: false };

/**
 * Without `viewerContext` the channel has no cache entry at first, which is the situation when
 * creating one. `read` flattens the app context and the stored viewer context into one object, so
 * a single comparison covers both places that a role is kept in.
 */
const render = async (
  context: UserAppContextRecord,
  viewerContext?: object,
  responses: StubResponses = {},
) => {
  const { result, queryClient } = await renderWithApi(useWrites, responses);
  queryClient.setQueryData(buildUserAppContextKey(), context);
  if (viewerContext) globalChannels.merge(queryClient, { key: channelKey, name: 'Ferns', viewerContext });
  const read = () => ({
    ...queryClient.getQueryData<UserAppContextRecord>(buildUserAppContextKey()),
    ...queryClient.getQueryData<ChannelRecord>(globalChannels.buildKey({ key: channelKey }))?.viewerContext,
  });
  return { write: result.current, read };
};

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

type Writes = ReturnType<typeof useWrites>;
/**
 * Curried, so that it fits the table, where each row supplies a function that takes the mounted
 * writes.
 */
const create = (wasOwned: boolean) => (write: Writes) =>
  write.create({ key: channelKey, zintsCost: 1, wasOwned });
const owner = { adminForChannelKeys: [channelKey] };
const moderator = { modOfChannelKeys: [channelKey] };

// The columns are the title, the write, the app context, the viewer context before, and the
// expected state while the write is under way. In the row for joining as a member already, only
// `following` goes from false to true, so the rollback must restore that field and leave the
// membership alone. Leaving keeps `following` and clears `canQuib`, whose value after leaving is
// unknown until the server tells.
test.each([
  ['creating a channel', create(false), { adminForChannelKeys: [] }, undefined, { ...owner, ...joined }],
  ['creating a channel that one owns', create(true), owner, joined, { ...owner, ...joined }],
  [
    'joining as a member already',
    (write: Writes) => write.join({ channelKey, inviteCode: 'x' }),
    {},
    { ...joined, following: false },
    joined,
  ],
  [
    'accepting to moderate',
    (write: Writes) => write.respond({ channelKey, role: 'moderator', accept: true }),
    { modOfChannelKeys: [] },
    outside,
    { ...moderator, ...joined },
  ],
  [
    'leaving',
    (write: Writes) => write.removeMember({ channelKey, removeZun: 1, actorZun: 1 }),
    {},
    joined,
    { ...joined, isMember: false, canQuib: undefined },
  ],
  [
    'stepping down',
    (write: Writes) => write.removeModerator({ channelKey, zun: 1, actorZun: 1 }),
    moderator,
    joined,
    { modOfChannelKeys: [], ...joined },
  ],
])('%s shows at once, and a refusal restores what was there', async (_, send, context, before, meanwhile) => {
  const { write, read } = await render(context, before);
  // Kept as a promise, so the optimistic state is read before the refusal arrives.
  const sent = send(write);
  expect(read()).toEqual(meanwhile);
  await expect(sent).rejects.toBeDefined();
  // Spreading an undefined `before` adds nothing. `toEqual` ignores properties that are undefined,
  // so a field that the rollback set back to undefined counts as absent.
  expect(read()).toEqual({ ...context, ...before });
});

test('refused changes to other people are taken back in the lists without a refetch', async () => {
  const { result, queryClient } = await renderWithApi(useWrites, {});
  const key = buildChannelUsersForManagementKey({ channelKey });
  // The index serves as `zun`: 0 and 1 are members, 2 is a moderator. Each of the three writes
  // below targets a different row.
  const items = ['member', 'member', 'moderator'].map((relation, zun) => ({ user: { zun }, relation }));
  const list = { pages: [{ items }], pageParams: [undefined] };
  queryClient.setQueryData(key, list);
  // Started together, so three optimistic edits lie on the same list and each has to be undone
  // without disturbing the others. The acting `zun` 9 differs from the people removed, so these
  // are not cases of leaving or stepping down.
  const sent = Promise.allSettled([
    result.current.inviteModerator({ channelKey, zun: 0 }),
    result.current.removeMember({ channelKey, removeZun: 1, actorZun: 9 }),
    result.current.removeModerator({ channelKey, zun: 2, actorZun: 9 }),
  ]);
  // Row 0 becomes a pending moderator, row 1 disappears and row 2 drops to member. `toMatchObject`
  // compares array lengths, so two items prove the removal.
  expect(queryClient.getQueryData(key)).toMatchObject({
    pages: [{ items: [{ relation: 'pending-moderator' }, { relation: 'member' }] }],
  });
  await sent;
  expect(queryClient.getQueryData(key)).toEqual(list);
});

test('a reset of the invite link that returns no code has failed', async () => {
  const { write } = await render({}, undefined, {
    'PUT /v1/reset-channel-invite-code': { body: { result: {} } },
  });
  // The status is 200 because the request itself succeeded; the missing code alone makes it an
  // error.
  await expect(write.resetCode({ channelKey })).rejects.toMatchObject({ status: 200 });
});

test('a creation whose response was lost succeeds, unless the channel was owned before', async () => {
  const { write, read } = await render({}, undefined, {
    'POST /v2/channels-owned': { status: 400 },
    'GET /v2/user-app-context': { body: { result: { context: owner } } },
  });
  // The 400 is followed by a context that lists the channel as owned, so this resolves. The same
  // answers with `wasOwned` true reject below, since the channel was owned anyway.
  await create(false)(write);
  expect(read()).toEqual({ ...owner, ...joined });
  await expect(create(true)(write)).rejects.toBeDefined();
});

test('a partial entry is never served as the channel', async () => {
  // Collects the name from every render, so a value served only briefly would be caught as well.
  const names = new Set<string | undefined>();
  let key = 'moss';
  // Reads `key` when the request is made, so after the switch the stub answers for the new
  // channel: "moss" gives "MOSS", "ferns" gives "FERNS".
  const channel = (name: string) => ({ body: { result: { channel: { key, name } } } });
  const { queryClient, rerender } = await renderWithApi(
    () => names.add(useNonSuspenseChannelFromGlobalCache({ key }).data?.name),
    { 'GET /v2/channel': () => channel(key.toUpperCase()) },
  );
  await act(() => jest.advanceTimersByTimeAsync(1000));
  // This entry has a viewer context but no name, as an edit before the first load leaves it. If it
  // were taken as the channel, no request would follow and "FERNS" would never appear.
  globalChannels.merge(queryClient, { key: channelKey, viewerContext: joined });
  key = channelKey;
  await rerender(undefined);
  await act(() => jest.advanceTimersByTimeAsync(1000));
  // Renders without data contribute undefined, which is filtered out. A set keeps insertion order,
  // so the order of loading is checked too.
  expect([...names].filter(Boolean)).toEqual(['MOSS', 'FERNS']);
});

test('an invite whose response could not be sent is offered again', async () => {
  const { result, queryClient } = await renderWithApi(useRespondToChannelInvite, {});
  const details = { viewerContext: { invite: { role: 'member' } } };
  queryClient.setQueryData(buildChannelDetailsKey({ key: channelKey }), details);
  // Nothing is stubbed for the response to the invite, so it is rejected and the invite has to be
  // back in the details.
  await expect(result.current({ channelKey, role: 'member', accept: false })).rejects.toThrow();
  expect(queryClient.getQueryData(buildChannelDetailsKey({ key: channelKey }))).toEqual(details);
});
