import type {
  DirectQuibCategoryTarget,
  DirectQuibConversation,
  DirectQuibInboxCategory,
  DirectQuibInboxFilter,
  DirectQuibInboxResult,
  DirectQuibMembershipAction,
} from '@/api/records/DirectQuibConversation';
import type { DirectQuibDeviceKey } from '@/api/records/DirectQuibDeviceKey';
import type {
  DirectQuibGroupInviteCriteria,
  DirectQuibGroupInviteRecord,
} from '@/api/records/DirectQuibGroupInvite';
import type {
  DirectQuibMessage,
  DirectQuibMessageMetadata,
  DirectQuibMessageType,
  DirectQuibReactionEntry,
} from '@/api/records/DirectQuibMessage';
import type { SyncChannelCaller, SyncChannelMessage } from '@/api/records/SyncChannelMessage';
import type { UserRecord } from '@/api/records/UserRecord';
import { bare, del, get, inQuery, type Page, post, put } from './operation';

type Success = { success: boolean };

/** Newest first. */
type Messages = { messages: DirectQuibMessage[] };

export const directQuibsOperations = {
  getDirectQuibConversationV3: get('/v2/direct-quib-conversation-details'),
  getDirectQuibConversationsV3: get('/v2/direct-quib-conversation-list'),
  getDirectQuibKeys: get('/v2/direct-quib-keys'),
  addDirectQuibUserKey: put('/v2/direct-quib-keys'),
  getDirectQuibTTLs: bare.get('/v2/direct-quib-ttls'),
  putExtSendDirectQuib: put('/v2/ext-send-direct-quib'),
  searchDirectQuibs: get('/v2/search-direct-quibs'),
  deleteDirectQuibMessage: del<{ conversationId: string; messageId: string }, Success>('/v2/delete-message'),
  postDirectQuibAcceptGroupInviteV3: post<{ conversationId: string }, Success>(
    '/v2/direct-quib-accept-group-invite',
  ),
  getDirectQuibConversation: get<{ conversationId: string }, { conversation: DirectQuibConversation }>(
    '/v2/direct-quib-conversation',
  ),
  postDirectQuibConversationCategorizationV3: post<
    {
      conversationId: string;
      category: DirectQuibCategoryTarget;
    },
    Success
  >('/v2/direct-quib-conversation-categorization'),
  postDirectQuibConversationCategorizationBulkV3: post<{ category: DirectQuibCategoryTarget }, Success>(
    '/v2/direct-quib-conversation-categorization-all',
  ),
  postDirectQuibConversationMessageTTL: post<{ conversationId: string; ttl: number }, Success>(
    '/v2/direct-quib-conversation-message-ttl',
  ),
  getDirectQuibConversationMessages: get<{ conversationId: string; messageId?: string } & Page, Messages>(
    '/v2/direct-quib-conversation-messages',
  ),
  postDirectQuibConversationNotificationsV3: post<{ conversationId: string; muted: boolean }, Success>(
    '/v2/direct-quib-conversation-notifications',
  ),
  getDirectQuibConversationRecentMessages: get<{ conversationId: string }, Messages>(
    '/v2/direct-quib-conversation-recent-messages',
  ),
  postDirectQuibDeclineGroupInviteV3: post<{ conversationId: string }, Success>(
    '/v2/direct-quib-decline-group-invite',
  ),
  addDirectQuibKeysByAccount: put<{ idk: DirectQuibDeviceKey; spk: DirectQuibDeviceKey }>(
    '/v2/direct-quib-device-keys',
  ),
  deleteDirectQuibKeysByInbox: inQuery.del<{ inboxId: string }>('/v2/direct-quib-device-keys'),
  getDirectQuibKeysByAccount: get<
    { zun: number },
    { keys: { idk: DirectQuibDeviceKey[]; spk: DirectQuibDeviceKey[] }; user: UserRecord }
  >('/v2/direct-quib-device-keys', { zun: 'number' }),
  postDirectQuibGroupNameV3: post<{ conversationId: string; name?: string; description?: string }, Success>(
    '/v2/direct-quib-group',
  ),
  putDirectQuibGroupV3: put<{ participantZuns: number[]; name: string }, { conversationId: string }>(
    '/v2/direct-quib-group',
  ),
  getDirectQuibGroupInviteV3: get<
    { conversationId?: string; inviteCode?: string },
    DirectQuibGroupInviteRecord
  >('/v2/direct-quib-group-invite'),
  putDirectQuibGroupInviteV3: post<
    {
      conversationId: string;
      inviteCode?: string;
      criteria?: DirectQuibGroupInviteCriteria;
    },
    { inviteCode: string }
  >('/v2/direct-quib-group-invite'),
  getDirectQuibGroupInvites: get<{ conversationId: string } & Page, { invites: { invitee: UserRecord }[] }>(
    '/v2/direct-quib-group-invites',
  ),
  postDirectQuibGroupMembershipV3: post<
    {
      conversationId: string;
      action: DirectQuibMembershipAction;
      targetZun?: number;
      inviteCode?: string;
      targetZuns?: number[];
    },
    Success
  >('/v2/direct-quib-group-membership'),
  postDirectQuibGroupPhotoUrlV3: post<{ conversationId: string; photoUrl?: string }, Success>(
    '/v2/direct-quib-group-photo',
  ),
  updateDirectQuibGroupPreferences: put<
    {
      conversationId: string;
      membersCanInvite: boolean;
      periodicallyValidateMemberships: boolean;
    },
    Success
  >('/v2/direct-quib-group-preferences'),
  getDirectQuibInbox: get<
    { category?: DirectQuibInboxCategory; filter?: DirectQuibInboxFilter } & Page,
    DirectQuibInboxResult
  >('/v2/direct-quib-inbox'),
  markDirectQuibKeyAsDead: del('/v2/direct-quib-keys'),
  manuallyMarkConversationUnread: put<{ conversationId: string }, Success>(
    '/v2/direct-quib-manually-mark-unread',
  ),
  postDirectQuibReadV3: post<{ conversationId: string }, Success>('/v2/direct-quib-mark-read'),
  processDirectQuibMessageMetadata: put<{ message: string }, { metadata: DirectQuibMessageMetadata }>(
    '/v2/direct-quib-message-metadata',
  ),
  deleteDirectQuibConversationReactionsV3: del<
    {
      conversationId: string;
      messageId: string;
      reaction: string;
    },
    Success
  >('/v2/direct-quib-message-reaction'),
  getDirectQuibConversationReactionsV3: get<
    { conversationId: string; messageId: string } & Page,
    { reactions: DirectQuibReactionEntry[] }
  >('/v2/direct-quib-message-reaction'),
  putDirectQuibConversationReactionsV3: put<
    { conversationId: string; messageId: string; reaction: string },
    Success
  >('/v2/direct-quib-message-reaction'),
  pinDirectQuibConversation: post<{ conversationId: string }, Success>('/v2/direct-quib-pin-conversation'),
  unpinDirectQuibConversation: del<{ conversationId: string }, Success>('/v2/direct-quib-pin-conversation'),
  pinDirectQuibMessage: post<{ conversationId: string; messageId: string }, Success>(
    '/v2/direct-quib-pin-message',
  ),
  unpinDirectQuibMessage: del<{ conversationId: string; messageId: string }, Success>(
    '/v2/direct-quib-pin-message',
  ),
  putDirectQuibV3: put<
    {
      conversationId: string;
      recipientZuns: number[];
      messageId: string;
      type: DirectQuibMessageType;
      message: string;
      inReplyToId?: string;
      clientProcessedMetadata?: DirectQuibMessageMetadata;
    },
    Success
  >('/v2/direct-quib-send'),
  getDirectQuibUsers: get<
    { q: string; excludeZuns?: string; vNext?: boolean } & Page,
    { users: UserRecord[] }
  >('/v2/direct-quib-users', { vNext: 'boolean' }),
  deleteSyncChannel: inQuery.del<SyncChannelCaller>('/v2/sync-channel'),
  getSyncChannel: get<SyncChannelCaller, { messages: SyncChannelMessage[] }>('/v2/sync-channel'),
  updateSyncChannel: post<SyncChannelMessage>('/v2/sync-channel'),
  markSyncChannelMessageRead: post<SyncChannelCaller & { messageHash: string }>('/v2/sync-channel-read'),
  searchDirectQuibInbox: get<
    { q: string; category?: DirectQuibInboxCategory } & Page,
    { conversations: DirectQuibConversation[] }
  >('/v2/search-direct-quib-inbox'),
};
