/*
 * Runs the settings against a real backend, signed in as seeded accounts. The first test shows how
 * a recipient's preferences decide where a stranger's message lands, the second that a session
 * token cannot change advanced protection.
 */
import { buildNonGroupConversationId } from '@/utilities/conversationIds';
import { keyOf } from '../signIn/seededKeys';
import { startBackend } from '../startBackend';
import { signedIn } from '../testing/backendClient';

/**
 * One backend serves all cases, so preferences last from row to row: `gus` still has the second
 * row's setting when the fifth adds its own.
 */
let backend: Awaited<ReturnType<typeof startBackend>>;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.close());

const as = async (username: string) => (await signedIn(backend.url, keyOf(username))).call;

// An expected `undefined` means that the message is refused with 403 and no category is found
// afterwards.
test.each([
  ['zella', 'dot', {}, 'default'],
  ['zella', 'gus', { recommendDirectQuibInbox: 'request' }, 'request'],
  ['zella', 'otto', { recommendDirectQuibInbox: 'block' }, undefined],
  ['vilma', 'dot', {}, 'request'],
  ['vilma', 'gus', { defaultDirectQuibInbox: 'block' }, undefined],
] as const)('a message from %s to %s with %j arrives in %s', async (from, to, preferences, expected) => {
  const [sender, recipient] = [await as(from), await as(to)];
  const zunOf = async (username: string) => (await sender('getUserByUsername', { username })).result.user.zun;
  const zuns = [await zunOf(from), await zunOf(to)] as const;
  // Ends a seeded follow, which could otherwise influence the category.
  await recipient('deleteFollow', { targetZun: zuns[0] });
  await recipient('setUserPreferences', { preferences });
  const conversationId = buildNonGroupConversationId({ participantZuns: [...zuns] });
  const { status } = await sender('putDirectQuibV3', {
    conversationId,
    recipientZuns: [zuns[1]],
    messageId: from + to,
    type: 'text',
    message: 'Hello',
  });
  expect(status).toBe(expected ? 200 : 403);
  const { result } = await recipient('getDirectQuibConversation', { conversationId });
  expect(result?.conversation?.viewerContext?.category).toBe(expected);
});

// The custody check reads its signature from the bearer header, where this client sends its token.
// The request times are valid, so they are not what causes the 401.
test('advanced protection needs the custody key, not just the token', async () => {
  const call = await as('dot');
  const authRequest = { issuedAt: Date.now(), expiresAt: Date.now() + 1000, nonce: 'a' };
  expect((await call('setupAdvancedProtection', { enabled: true, authRequest })).status).toBe(401);
});
