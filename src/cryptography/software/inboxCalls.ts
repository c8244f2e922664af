import { createQueue } from '@/utilities/createQueue';
import type { InboxCalls, KeyCalls } from '../cryptographyModule';
import { UnexpectedStateError } from '../errors';
import { createKeyCalls, randomId } from './keyCalls';
import { createVault, type InboxKeys } from './vault';

const noRatchet = async (): Promise<never> => {
  throw new UnexpectedStateError('not supported');
};

// Messages would only get into the inbox through the ratchet, so there are none to list or change.
const emptyList = async () => '[]';
const nothingToChange = async () => {};

/** The key calls, and on top of them an inbox with its own keys for each name. */
export const createKeyAndInboxCalls = (): KeyCalls & InboxCalls => {
  const vault = createVault();
  const keys = createKeyCalls(vault);
  const inOrder = createQueue();
  let openName: string | undefined;

  /** Created on first use, and again after a wipe. */
  const inboxOf = (name: string) =>
    inOrder(async () => {
      const existing = await vault.findInbox(name);
      if (existing) return existing;
      const identityKey: string = JSON.parse(await keys.createIdentityKey()).base64PublicKey;
      const signedPreKey: string = JSON.parse(await keys.createSignedPreKey(identityKey)).base64PublicKey;
      const created: InboxKeys = [identityKey, signedPreKey, randomId()];
      await vault.putInbox(name, created);
      return created;
    });

  const openInbox = async (): Promise<InboxKeys> =>
    openName === undefined ? ['', '', ''] : inboxOf(openName);

  return {
    ...keys,
    initializeWithName: async name => {
      await inboxOf(name);
      openName = name;
    },
    getInboxId: async () => (await openInbox())[2],
    getPublicInboxKeys: async () => JSON.stringify(await openInbox()),
    getInbox: emptyList,
    getConversationPage: emptyList,
    getConversationParticipants: emptyList,
    setMessageStatus: nothingToChange,
    setConversationsRead: nothingToChange,
    deleteConversation: nothingToChange,
    clearOldMessages: nothingToChange,
    bulkRatchetEncrypt: noRatchet,
    bulkRatchetDecrypt: noRatchet,
  };
};
