// Only tests call this: direct messages aren't end-to-end encrypted.
import type { VellomireApiClient } from '@/api/client/VellomireApiClient';
import type { ResponseOf } from '@/api/operations/operations';
import { uniqueBy } from '@/utilities/uniqueBy';
import { UnexpectedStateError } from './errors';
import type { LocalConversation, LocalMessage, LocalParticipant } from './records';
import type { VellomireCryptographyKeyStore, WithKeyStore } from './VellomireCryptographyKeyStore';

export type OfAccount = WithKeyStore & { zun: number };
type Paging = { pageSize: number; before?: number; after?: number };

/**
 * In milliseconds: 60 days of 86,400,000 each.
 */
const sixtyDays = 5_184_000_000;
/** The page size when the same people have several local conversations. */
const mergedPageSize = 1000;

/**
 * Which zun's inbox each key store has open. The map is weak, so an entry doesn't keep its key
 * store in memory.
 */
const openZuns = new WeakMap<VellomireCryptographyKeyStore, number>();

/** The distinct zuns, sorted as text: 12 and 3 give "12-3". */
const participantSetId = (zuns: readonly number[]) => [...new Set(zuns)].map(String).sort().join('-');

const setIdOf = ({ participants }: LocalConversation) => participantSetId(participants.map(({ zun }) => zun));

/**
 * The 0 only satisfies the types in onePerParticipantSet, which drops conversations without a
 * message before it sorts.
 */
const lastTimeOf = ({ lastMessage }: LocalConversation) => lastMessage?.timestamp ?? 0;

/** The newest conversation with a message for each set of participants, under the id of that set. */
export const onePerParticipantSet = (conversations: LocalConversation[]) =>
  uniqueBy(
    conversations
      .filter(({ lastMessage }) => lastMessage)
      .sort((a, b) => lastTimeOf(b) - lastTimeOf(a))
      .map(conversation => ({ ...conversation, conversationId: setIdOf(conversation) })),
    ({ conversationId }) => conversationId,
  );

/** Oldest first: the newest of the messages when paging backwards, otherwise the oldest. */
export const pageOfMessages = (messages: LocalMessage[], { pageSize, before }: Paging) => {
  // Sorts a copy, so the caller's array keeps its order.
  const sorted = [...messages].sort((a, b) => a.timestamp - b.timestamp);
  // With timestamps 1, 2, 3 and a page size of 2, this gives 1, 2, or 2, 3 if `before` is set.
  // Without the Math.max, a page size of 5 would slice from -2 and lose the oldest message.
  return before === undefined
    ? sorted.slice(0, pageSize)
    : sorted.slice(Math.max(0, sorted.length - pageSize));
};

/** Opens the account's inbox. The zun is only remembered after success, or later calls would use the previous inbox. */
export const setName = async ({ keyStore, zun }: OfAccount) => {
  if (openZuns.get(keyStore) === zun) return;
  await keyStore.initializeWithName(`vellomire${zun}`);
  openZuns.set(keyStore, zun);
};

export const sync = async ({ keyStore, zun }: OfAccount) => {
  await setName({ keyStore, zun });
  await keyStore.getInboxId();
  await keyStore.clearOldMessages();
};

/**
 * The ids in the result are those of participant sets, not the key store's own. Pass them to
 * getConversationPage or deleteConversation, which translate them back through localIdsOf.
 */
export const getInbox = async ({ keyStore, zun }: OfAccount) => {
  await setName({ keyStore, zun });
  return onePerParticipantSet(await keyStore.getInbox());
};

export const getUnseenConversations = async (account: OfAccount) =>
  (await getInbox(account)).filter(({ lastMessage }) => lastMessage?.messageType !== 'read');

/**
 * Gives one participant for each identity key, so somebody with two devices appears twice with the
 * same zun. participantSetId removes such duplicates.
 */
const devicesOf = (
  conversationId: string,
  { result: { keys, user } }: ResponseOf<'getDirectQuibKeysByAccount'>,
) =>
  keys.idk.map(({ inboxId, account, base64PublicKey }): LocalParticipant => {
    const preKey = keys.spk.find(key => key.inboxId === inboxId);
    // A device without a signed pre-key fails the whole lookup, rather than being left out of the
    // conversation unnoticed.
    if (!preKey) throw new UnexpectedStateError('an identity key has no signed pre-key');
    return {
      conversationId,
      inboxId,
      zun: user.zun,
      address: account,
      userInfo: user,
      joinedAt: Date.now(),
      identityKey: base64PublicKey,
      signedPreKey: preKey.base64PublicKey,
    };
  });

/** The local conversation of exactly these people, or a new one with all of their devices. */
export const getConversation = async ({
  keyStore,
  vellomireApiClient,
  participants,
  zun,
}: OfAccount & {
  vellomireApiClient: VellomireApiClient;
  participants: number[];
}): Promise<LocalConversation> => {
  await sync({ keyStore, zun });
  const inbox = await getInbox({ keyStore, zun });
  const existing = inbox.find(({ conversationId }) => conversationId === participantSetId(participants));
  if (existing) return existing;

  const conversationId = participantSetId([...participants, zun]);
  // Requests the keys of all participants at once. If one request fails, the whole call rejects.
  const responses = await Promise.all(
    participants.map(zun => vellomireApiClient.getDirectQuibKeysByAccount({ zun })),
  );
  // This object is only built here. Nothing in this function saves it to the key store.
  return {
    conversationId,
    conversationName: '',
    lastFetchedAt: Date.now(),
    retentionTime: sixtyDays,
    participants: responses.flatMap(({ data }) => devicesOf(conversationId, data)),
    unreadCount: 0,
  };
};

/**
 * Translates the id of a participant set into the key store's ids of all conversations between
 * those people. The id is parsed and sorted again, so "3-12" finds the same ones as "12-3".
 * Conversations without a message are skipped, as in the inbox.
 */
const localIdsOf = async (keyStore: VellomireCryptographyKeyStore, conversationId: string) => {
  const wanted = participantSetId(conversationId.split('-').map(Number));
  return (await keyStore.getInbox())
    .filter(conversation => conversation.lastMessage && setIdOf(conversation) === wanted)
    .map(conversation => conversation.conversationId);
};

export const getConversationPage = async ({
  keyStore,
  zun,
  conversationId,
  ...paging
}: OfAccount & Paging & { conversationId: string }) => {
  await setName({ keyStore, zun });
  const ids = await localIdsOf(keyStore, conversationId);
  // The larger size applies to each conversation and to the merged result: two full pages of 1000
  // are cut back to 1000 messages.
  const pageSize = ids.length > 1 ? mergedPageSize : paging.pageSize;
  // A conversation that can't be read counts as empty, so the others still fill the page.
  const pages = await Promise.all(
    ids.map(id => keyStore.getConversationPage(id, pageSize, paging.before, paging.after).catch(() => [])),
  );
  return pageOfMessages(pages.flat(), { ...paging, pageSize });
};

/**
 * Takes no zun and opens no inbox, so it works on whichever one the key store has open.
 */
export const deleteConversation = async ({
  keyStore,
  conversationId,
}: WithKeyStore & { conversationId: string }) => {
  // The ids are collected before the first deletion. They are deleted one by one, and a failure
  // leaves the remaining conversations in place.
  for (const id of await localIdsOf(keyStore, conversationId)) await keyStore.deleteConversation(id);
};
