/*
 * Tests the direct message cache through its real hooks, with stubbed HTTP responses and a fake
 * stream. Most tests open one conversation, wait until the inbox, the row, the record and the
 * message list agree, then push a message or call a write and look at the same four views again.
 * Request counts show how often the inbox was fetched, and held responses fix the order in which
 * answers and pushes arrive. The tests share the stream mock, while each one renders its own
 * hooks.
 */
import { act, waitFor } from '@testing-library/react-native';
import { getPersistence } from '@/api/cache/queryDefaults';
import { useAlterPlaintextDirectQuibConversationCategory } from '@/api/directQuibs/categories';
import {
  useChangeNotificationsInPlaintextDirectQuibConversation,
  useUpdateConversationMessageTTL,
} from '@/api/directQuibs/conversationSettings';
import {
  useDirectQuibConversation,
  useGloballyCachedDirectQuibInboxConversation,
} from '@/api/directQuibs/conversations';
import { useChangeMemberInPlaintextDirectQuibGroup } from '@/api/directQuibs/members';
import { messagesOf } from '@/api/directQuibs/messagePages';
import {
  buildDirectQuibConversationHistoricalMessagesKey,
  buildDirectQuibConversationMessagesKey,
  buildDirectQuibConversationRecentMessagesKey,
  useDirectQuibConversationMessages,
  useOptimisticallySwapDirectQuibMessagesWithArbitraryPoint,
  usePrefetchDirectQuibConversationHistoricalMessages,
} from '@/api/directQuibs/messages';
import { usePinDirectQuibConversation, usePinDirectQuibMessage } from '@/api/directQuibs/pins';
import { useAddReactionToPlaintextDirectQuib } from '@/api/directQuibs/reactions';
import { useSendDirectQuib } from '@/api/directQuibs/send';
import { useMarkConversationRead } from '@/state/directQuibs/useMarkConversationRead';
import type { StreamMessage } from '@/state/stream/MessageStream';
import { makeConversation, makeMessage, makeSendData } from '@/testing/makeDirectQuib';
import { renderWithApi, type StubResponses } from '@/testing/renderWithApi';
import { DirectQuibsProvider, useDirectQuibs } from './DirectQuibsProvider';
import { useDeleteDirectQuib } from './outbox/OutboxProvider';

type StreamCallback = (received: { message: StreamMessage }) => void;

/**
 * Jest moves its mock calls above the imports and lets their factories use outer variables only if
 * the name starts with `mock`, so the prefix has to stay.
 */
const mockCallbacks = new Map<string, StreamCallback>();
const mockStream = {
  send: jest.fn(),
  // Keeps the latest callback for each message type, so a test can play the server by calling it.
  registerOnMessageCallback: ({ messageType, cb }: { messageType: string; cb: StreamCallback }) =>
    mockCallbacks.set(messageType, cb),
};
jest.mock('@/account/signedIn', () => ({ useCurrentUser: () => ({ zun: 1 }) }));
/**
 * Records the callback that the provider hands over, so that a test can report a recovery by
 * itself.
 */
const mockUseOnStreamRecovery = jest.fn<void, [() => void]>();
jest.mock('@/state/stream/WebSocketsProvider', () => ({
  useWebSockets: () => mockStream,
  useOnStreamRecovery: (callback: () => void) => mockUseOnStreamRecovery(callback),
}));
jest.mock('@/utilities/generateMessageId', () => ({ generateMessageId: () => 'local' }));

const inboxPath = 'GET /v2/direct-quib-inbox';
const messagesPath = 'GET /v2/direct-quib-conversation-messages';
const own = { zun: 1, conversationId: '1-2' };
const senderContext = { zun: 1 };

const newest = makeMessage('b', { metadata: { medias: [{}] } });
/**
 * Ten days old, so a message lifetime of 7 removes it from the list while the newest message
 * stays.
 */
const pinned = makeMessage('a', { isPinned: true, serverTimestamp: Date.now() - 10 * 86_400_000 });
/**
 * Filled with what the tests expect to change, vanish or come back: a photo, a last message, a
 * pinned message, and unread counts above zero.
 */
const conversation = makeConversation('1-2', {
  photoUrl: 'https://pictures.test/photo',
  lastMessage: newest,
  pinnedMessages: [pinned],
  adminZuns: [1],
  viewerContext: { unreadCount: 2, unreadMentionsCount: 1 },
});

const ok = (result: object) => ({ body: { result } });

/**
 * The async act lets the updates that follow a push settle before the test goes on.
 */
const push = (message: unknown) =>
  act(async () => {
    const messageType = 'refresh-direct-quib-conversation';
    mockCallbacks.get(messageType)?.({ message: { messageType, payload: { message } } });
  });

/** Keeps the next request waiting; later ones get the same response at once. */
const hold = (responses: StubResponses, operation: string, result: object) => {
  // The promise runs its function at once, so this placeholder is replaced before anyone can call
  // it.
  let release = () => {};
  const released = new Promise<void>(resolve => {
    release = resolve;
  });
  // The function stays in place after the release. The promise is resolved by then, which is why
  // later requests no longer wait.
  responses[operation] = () => released.then(() => ok(result));
  return () => act(async () => release());
};

/**
 * Runs the hooks in one component, so the writes and the four views work on the same cache. Tests
 * must read `result.current` anew after a change, as an earlier value belongs to an earlier
 * render.
 */
const useChat = () => {
  const list = useDirectQuibConversationMessages(own);
  return {
    inbox: useDirectQuibs(),
    row: useGloballyCachedDirectQuibInboxConversation({ fallback: conversation }),
    record: useDirectQuibConversation(own).data,
    messages: messagesOf(list.data),
    refetchMessages: list.refetch,
    prefetchAround: usePrefetchDirectQuibConversationHistoricalMessages(),
    jump: useOptimisticallySwapDirectQuibMessagesWithArbitraryPoint(own),
    markRead: useMarkConversationRead(),
    move: useAlterPlaintextDirectQuibConversationCategory(),
    mute: useChangeNotificationsInPlaintextDirectQuibConversation(),
    changeMember: useChangeMemberInPlaintextDirectQuibGroup(),
    setLifetime: useUpdateConversationMessageTTL(),
    pin: usePinDirectQuibMessage(),
    react: useAddReactionToPlaintextDirectQuib(),
    deleteMessage: useDeleteDirectQuib(),
    send: useSendDirectQuib(),
  };
};

type Chat = ReturnType<typeof useChat>;

/**
 * Returns once the first load is complete. The inbox has then been fetched once, which is where
 * the counts in the tests start.
 */
const openChat = async () => {
  const responses: StubResponses = {
    [inboxPath]: ok({ conversations: [conversation] }),
    'GET /v2/direct-quib-conversation': ok({ conversation }),
    [messagesPath]: ok({ messages: [newest, pinned] }),
  };
  const { result, requests } = await renderWithApi(useChat, responses, children => (
    <DirectQuibsProvider>{children}</DirectQuibsProvider>
  ));
  // Reads the current render on each call, so a value saved as `before` can be compared with a
  // later one.
  const shown = () => {
    const { inbox, row, record, messages } = result.current;
    return { conversations: inbox.conversations, row, record, messages };
  };
  await waitFor(() =>
    expect(shown()).toEqual({
      conversations: [conversation],
      row: conversation,
      record: conversation,
      messages: [newest, pinned],
    }),
  );
  const ids = () => result.current.messages.map(({ messageId }) => messageId);
  // Recorded requests can end in a query, hence the comparison by prefix. An operation must not be
  // the beginning of another path that a test also requests, or both are counted.
  const count = (operation: string) => requests.filter(request => request.startsWith(operation)).length;
  return { result, requests, responses, shown, ids, count };
};

test('no message list is persisted', () => {
  const keys = [
    buildDirectQuibConversationMessagesKey(own),
    buildDirectQuibConversationRecentMessagesKey(own),
    buildDirectQuibConversationHistoricalMessagesKey(own),
  ];
  // The three keys belong to separate lists, so each needs its own rule against being persisted.
  expect(keys.map(getPersistence)).toEqual(['never', 'never', 'never']);
});

test('messages that arrive during a fetch survive it, and the inbox is fetched once more', async () => {
  const { result, responses, ids, count } = await openChat();
  const releaseMessages = hold(responses, messagesPath, { messages: [newest, pinned] });
  // The photo is missing only from the held response, so its absence at the end proves that the
  // server's answer reached the row.
  const { photoUrl: _, ...withoutPhoto } = conversation;
  const releaseInbox = hold(responses, inboxPath, { conversations: [withoutPhoto] });
  // The promise is kept and awaited after the release. Awaiting it inside this act would wait for
  // a response that is still held back.
  let refetched: Promise<unknown> | undefined;
  await act(async () => {
    refetched = result.current.refetchMessages();
  });

  // Sending 'c' twice checks that a repeated message appears once.
  for (const id of ['c', 'd', 'e', 'c']) await push(makeMessage(id));
  expect(result.current.row.lastMessage).toEqual(makeMessage('e', { serverTimestamp: expect.any(Number) }));
  // One fetch from opening and one for the four pushes, which is still being held.
  expect(count(inboxPath)).toBe(2);

  await releaseMessages();
  await act(() => refetched);
  await releaseInbox();
  // The held request may have been answered before the later pushes, so a single further fetch has
  // to follow it: 1 + 1 + 1.
  await waitFor(() => expect(count(inboxPath)).toBe(3));
  expect(ids()).toEqual(['e', 'd', 'c', 'b', 'a']);
  expect(result.current.row.photoUrl).toBeUndefined();
});

test('news refetches only the first page of a long inbox, unless that leaves a gap', async () => {
  const { result, responses, count } = await openChat();
  // Each letter becomes a conversation, so 'ab' is a page with the conversations a and b, and
  // `order` reads the list back the same way.
  const pageOf = (ids: string, cursor: string) => {
    const conversations = [...ids].map(id => makeConversation(id));
    return { body: { result: { conversations }, next: { cursor } } };
  };
  // Replaces the answer for the inbox whatever cursor is asked for, so it must be set before the
  // action that fetches.
  const serve = (ids: string, cursor: string) => {
    responses[inboxPath] = pageOf(ids, cursor);
  };
  const order = () => result.current.inbox.conversations.map(it => it.conversationId).join('');
  serve('ab', '2');
  await act(() => result.current.inbox.refetch());
  await waitFor(() => expect(order()).toBe('ab'));
  serve('cd', '4');
  await act(() => result.current.inbox.fetchNextPage());
  await waitFor(() => expect(order()).toBe('abcd'));
  const before = count(inboxPath);

  // The new first page still contains a, so it joins up with the known rows: d moves to the front,
  // b and c follow, and one request is enough.
  serve('da', '2');
  await push(makeMessage('m', { conversationId: 'd' }));
  await waitFor(() => expect(order()).toBe('dabc'));
  expect(count(inboxPath)).toBe(before + 1);

  const refresh = 'refresh-self-direct-quibs-inbox';
  // This message type carries no payload and costs one request as well.
  await act(async () => mockCallbacks.get(refresh)?.({ message: { messageType: refresh } }));
  await waitFor(() => expect(count(inboxPath)).toBe(before + 2));

  // Neither x nor y is in the loaded list, so rows could be missing in between. Three requests
  // follow instead of one, and the count goes from 2 to 5.
  serve('xy', '2');
  await push(makeMessage('n', { conversationId: 'x' }));
  await waitFor(() => expect(count(inboxPath)).toBe(before + 5));

  // A page from before a deletion would bring the conversation back.
  const outdated = Promise.withResolvers<object>();
  // Leaves the request open, so that the deletion happens while its answer is on the way.
  responses[inboxPath] = () => outdated.promise;
  await push(makeMessage('o', { conversationId: 'x' }));
  await waitFor(() => expect(count(inboxPath)).toBe(before + 6));
  responses['POST /v2/direct-quib-conversation-categorization'] = {};
  const deletion = { zun: 1, conversationId: 'x', fromCategory: 'default', toCategory: 'deleted' } as const;
  await act(() => result.current.move(deletion));
  // Must be set before the old answer arrives, so that the fetch after it gets the page without x.
  serve('yz', '2');
  await act(async () => outdated.resolve(pageOf('xy', '2')));
  // Only the later page contains z. Waiting for it makes sure that the outdated page has been
  // dealt with before the check for x.
  await waitFor(() => expect(order()).toContain('z'));
  expect(order()).not.toContain('x');
});

test('the inbox catches up after the stream was down', async () => {
  const { count } = await openChat();
  // The last call holds the callback of the latest render.
  await act(async () => mockUseOnStreamRecovery.mock.lastCall?.[0]());
  await waitFor(() => expect(count(inboxPath)).toBe(2));
});

test('a list that is shown again has what came meanwhile, however new it was', async () => {
  const { result, responses } = await openChat();
  // Switching the filter takes the unfiltered list off the screen, and the response changes before
  // it is shown again. The list was loaded moments ago, so its age alone would give no reason to
  // fetch.
  await act(async () => result.current.inbox.setFilter('group'));
  responses[inboxPath] = ok({ conversations: [makeConversation('new'), conversation] });
  await act(async () => result.current.inbox.setFilter(undefined));
  await waitFor(() => expect(result.current.inbox.conversations).toHaveLength(2));
});

test('a malformed message, or one for an unknown conversation, changes nothing', async () => {
  const { shown } = await openChat();
  const before = shown();
  // In turn: nothing, plain text, an object with only a conversation id, a message whose text is
  // an object, and a well-formed message for a conversation that isn't in the cache.
  for (const message of [
    undefined,
    'text',
    { conversationId: '1-2' },
    { ...makeMessage('c'), message: {} },
    makeMessage('c', { conversationId: 'other' }),
  ])
    await push(message);
  expect(shown()).toEqual(before);
});

test('an open conversation takes over the change that a system line announces', async () => {
  const { result, responses } = await openChat();
  const renamed = { ...conversation, name: 'Choir' };
  // The new name has to be in place before the push, so that a fetch set off by the system line
  // finds it.
  responses['GET /v2/direct-quib-conversation'] = ok({ conversation: renamed });
  await push(makeMessage('c', { type: 'group_name_change', message: 'Choir' }));
  await waitFor(() => expect(result.current.record?.name).toBe('Choir'));
});

// Each row is a write that changes the cache ahead of the response. The responses set up by
// openChat cover only the three reads, so none of these writes has an answer of its own.
test.each<[string, (chat: Chat) => Promise<unknown>]>([
  ['pin', chat => chat.pin({ ...own, message: newest })],
  ['reaction', chat => chat.react({ ...own, messageId: 'a', reaction: '👍' })],
  ['deletion', chat => chat.deleteMessage({ ...own, messageId: 'b' })],
  ['mute', chat => chat.mute({ ...own, muted: true })],
  ['archiving', chat => chat.move({ ...own, fromCategory: 'default', toCategory: 'archived' })],
  ['lifetime', chat => chat.setLifetime({ ...own, senderContext, ttl: 7 })],
  [
    'removal',
    chat => chat.changeMember({ ...own, senderContext, action: 'remove', participants: [{ zun: 2 }] }),
  ],
  ['direct send', chat => chat.send({ data: makeSendData('c') })],
])('a refused %s is undone', async (_, write) => {
  const { result, shown } = await openChat();
  const before = shown();
  // Some writes may reject when refused. That is swallowed here, since the test is about what the
  // views show afterwards.
  await act(() => write(result.current).catch(() => {}));
  // Taking a reaction back leaves an empty list.
  const messages = before.messages.map(message => expect.objectContaining(message));
  // Messages may gain fields, but the conversations, the row and the record must match exactly.
  await waitFor(() => expect(shown()).toEqual({ ...before, messages }));
});

test('a deleted message is no longer readable in the inbox row or the pinned banner', async () => {
  const { result, responses } = await openChat();
  responses['DELETE /v2/delete-message'] = {};
  await act(() => result.current.deleteMessage({ ...own, messageId: 'b' }));
  const deleted = { isDeleted: true, message: 'You deleted this message' };
  // The newest message is held both in the list and as the last message of the row, so the text
  // has to be replaced in both places.
  expect([result.current.messages[0], result.current.row.lastMessage]).toMatchObject([deleted, deleted]);
  // The older message is the pinned one, and its copy in the conversation record is checked
  // separately.
  await act(() => result.current.deleteMessage({ ...own, messageId: 'a' }));
  expect(result.current.record?.pinnedMessages).toMatchObject([deleted]);
});

test.each(['before', 'after'])(
  'a new lifetime is announced once when its line arrives %s the response',
  async when => {
    const { result, responses, ids } = await openChat();
    // Holding the response leaves room to push the line before it; without that, 'before' and
    // 'after' would be the same case.
    const release = hold(responses, 'POST /v2/direct-quib-conversation-message-ttl', {});
    const line = makeMessage('line', { type: 'message_ttl_change', message: '7', senderZun: 1 });
    let written: Promise<unknown> | undefined;
    await act(async () => {
      written = result.current.setLifetime({ ...own, senderContext, ttl: 7 });
    });
    // The new lifetime applies before the response: the ten-day-old 'a' is gone, and no
    // announcement is shown yet.
    expect(ids()).toEqual(['b']);

    // Exactly one of the two pushes runs in each case, so a second announcement in the list could
    // only come from the write itself.
    if (when === 'before') await push(line);
    await release();
    await act(() => written);
    if (when === 'after') await push(line);
    expect(ids()).toEqual(['line', 'b']);
  },
);

test('reading clears the badges and goes over the stream, or by a request when that is down', async () => {
  const { result, responses, count } = await openChat();
  const markRead = 'POST /v2/direct-quib-mark-read';
  responses[markRead] = {};
  await act(() => result.current.markRead(own));
  expect(result.current.row.viewerContext).toMatchObject({ unreadCount: 0, unreadMentionsCount: 0 });
  expect(result.current.messages[0]?.viewerContext?.isLastReadMessage).toBe(true);
  expect(mockStream.send).toHaveBeenCalledWith({
    message: { messageType: 'direct-quib-read', payload: { conversationId: '1-2' }, data: '1-2' },
  });
  // The stream took the message, so no request may be sent as well.
  expect(count(markRead)).toBe(0);

  // Fails for the next send only, so the mock works again for whatever comes after.
  mockStream.send.mockImplementationOnce(() => {
    throw new Error('No socket');
  });
  await act(() => result.current.markRead(own));
  expect(count(markRead)).toBe(1);
});

test('a refetch after a jump stays around the message', async () => {
  const { result, responses, requests, ids } = await openChat();
  // An index of -1 says that the message isn't loaded, so there is nothing to jump to yet.
  expect(result.current.jump({ messageId: 'old' })).toEqual({ messageIndex: -1 });
  responses[messagesPath] = ok({ messages: ['newer', 'old'].map(id => makeMessage(id)) });
  await act(() => result.current.prefetchAround({ ...own, messageId: 'old', limit: 8 }));
  // The prefetched page is newest first, which puts 'old' at index 1.
  await act(async () => expect(result.current.jump({ messageId: 'old' })).toEqual({ messageIndex: 1 }));
  expect(ids()).toEqual(['newer', 'old']);

  await act(() => result.current.refetchMessages());
  // The refetch still asks for the page around 'old', but with the list's own limit of 15 and not
  // the 8 of the prefetch.
  expect(requests.at(-1)).toBe(`${messagesPath}?conversationId=1-2&messageId=old&limit=15`);
});

test('a refused pin puts the row back in its place', async () => {
  // The conversation to pin is second, so moving it to the top would be visible and the refusal
  // has to move it back. The usual setup has a single row, where no order could be seen.
  const conversations = [makeConversation('1-3'), conversation];
  const { result } = await renderWithApi(
    () => ({ inbox: useDirectQuibs(), pin: usePinDirectQuibConversation() }),
    {
      [inboxPath]: ok({ conversations }),
      'POST /v2/direct-quib-pin-conversation': { status: 400, body: {} },
    },
    children => <DirectQuibsProvider>{children}</DirectQuibsProvider>,
  );
  await waitFor(() => expect(result.current.inbox.conversations).toHaveLength(2));

  await act(() => result.current.pin(own));
  // Lets the list render the edit, so that the order from before it can't satisfy the check.
  await act(() => new Promise<void>(resolve => setTimeout(resolve)));
  // The rows must be back in the order the server gave, with '1-3' ahead of '1-2'.
  await waitFor(() =>
    expect(result.current.inbox.conversations.map(row => row.conversationId)).toEqual(['1-3', '1-2']),
  );
});
