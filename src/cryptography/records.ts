import type { UserRecord } from '@/api/records/UserRecord';

export type Ciphertext = { base64IV: string; base64Ciphertext: string; base64AssociatedData: string };

/** What this device remembers about a passkey that holds a recovery phrase. */
export type StoredPasskey = {
  credentialId: string;
  address: string;
  zun: number;
  username?: string;
  displayName?: string | null;
  pfpUrl: string;
  /** Set until the phrase is in the passkey. */
  isPending?: boolean;
};

export type LocalParticipant = {
  conversationId: string;
  inboxId: string;
  zun: number;
  address: string;
  userInfo: UserRecord;
  joinedAt: number;
  identityKey: string;
  signedPreKey: string;
};

export type LocalMessage = { timestamp: number; messageType: string };

/** A conversation of the device's end-to-end encrypted inbox. */
export type LocalConversation = {
  conversationId: string;
  conversationName: string;
  participants: LocalParticipant[];
  lastMessage?: LocalMessage;
  lastFetchedAt: number;
  retentionTime: number;
  unreadCount: number;
};
