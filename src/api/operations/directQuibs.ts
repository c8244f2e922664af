import type { DirectQuibInboxResult } from '@/api/records/DirectQuibConversation';
import { bare, del, get, inQuery, type Page, post, put } from './operation';

type DeviceKey = {
  keyId: string;
  type: 'idk' | 'spk';
  base64PublicKey: string;
  inboxId: string;
  timestamp: number;
  account: string;
  deviceId: string;
  deviceName: string;
  base64Signature: string;
};

export const directQuibsOperations = {
  getDirectQuibConversationV3: get('/v2/direct-quib-conversation-details'),
  getDirectQuibConversationsV3: get('/v2/direct-quib-conversation-list'),
  getDirectQuibKeys: get('/v2/direct-quib-keys'),
  addDirectQuibUserKey: put('/v2/direct-quib-keys'),
  getDirectQuibTTLs: bare.get('/v2/direct-quib-ttls'),
  putExtSendDirectQuib: put('/v2/ext-send-direct-quib'),
  searchDirectQuibs: get('/v2/search-direct-quibs'),
  deleteDirectQuibMessage: del<{ conversationId: string; messageId: string }>('/v2/delete-message'),
  postDirectQuibAcceptGroupInviteV3: post<{ conversationId: string }>('/v2/direct-quib-accept-group-invite'),
  getDirectQuibConversation: get<{ conversationId: string }>('/v2/direct-quib-conversation'),
  postDirectQuibConversationCategorizationV3: post<{
    conversationId: string;
    category: 'default' | 'archived' | 'deleted';
  }>('/v2/direct-quib-conversation-categorization'),
  postDirectQuibConversationCategorizationBulkV3: post<{ category: string }>(
    '/v2/direct-quib-conversation-categorization-all',
  ),
  postDirectQuibConversationMessageTTL: post<{ conversationId: string; ttl: number }>(
    '/v2/direct-quib-conversation-message-ttl',
  ),
  getDirectQuibConversationMessages: get<{ conversationId: string; messageId?: string } & Page>(
    '/v2/direct-quib-conversation-messages',
  ),
  postDirectQuibConversationNotificationsV3: post<{ conversationId: string; muted: boolean }>(
    '/v2/direct-quib-conversation-notifications',
  ),
  getDirectQuibConversationRecentMessages: get<{ conversationId: string }>(
    '/v2/direct-quib-conversation-recent-messages',
  ),
  postDirectQuibDeclineGroupInviteV3: post<{ conversationId: string }>(
    '/v2/direct-quib-decline-group-invite',
  ),
  addDirectQuibKeysByAccount: put<{ idk: DeviceKey; spk: DeviceKey }>('/v2/direct-quib-device-keys'),
  deleteDirectQuibKeysByInbox: inQuery.del<{ inboxId: string }>('/v2/direct-quib-device-keys'),
  getDirectQuibKeysByAccount: get<{ zun: number }>('/v2/direct-quib-device-keys', { zun: 'number' }),
  postDirectQuibGroupNameV3: post<{ conversationId: string; name?: string; description?: string }>(
    '/v2/direct-quib-group',
  ),
  putDirectQuibGroupV3: put<{ participantZuns: number[]; name: string }>('/v2/direct-quib-group'),
  getDirectQuibGroupInviteV3: get<{ conversationId?: string; inviteCode?: string }>(
    '/v2/direct-quib-group-invite',
  ),
  putDirectQuibGroupInviteV3: post<{
    conversationId: string;
    inviteCode?: string;
    criteria?: { followers?: number; hasCollectionIds?: string[] };
  }>('/v2/direct-quib-group-invite'),
  getDirectQuibGroupInvites: get<{ conversationId: string } & Page>('/v2/direct-quib-group-invites'),
  postDirectQuibGroupMembershipV3: post<{
    conversationId: string;
    action: 'add' | 'remove' | 'promote' | 'demote';
    targetZun?: number;
    inviteCode?: string;
    targetZuns?: number[];
  }>('/v2/direct-quib-group-membership'),
  postDirectQuibGroupPhotoUrlV3: post<{ conversationId: string; photoUrl: string }>(
    '/v2/direct-quib-group-photo',
  ),
  updateDirectQuibGroupPreferences: put<{
    conversationId: string;
    membersCanInvite: boolean;
    periodicallyValidateMemberships: boolean;
  }>('/v2/direct-quib-group-preferences'),
  getDirectQuibInbox: get<
    { category?: 'default' | 'request' | 'archived'; filter?: 'unread' | 'group' | '1-1' } & Page,
    DirectQuibInboxResult
  >('/v2/direct-quib-inbox'),
  markDirectQuibKeyAsDead: del('/v2/direct-quib-keys'),
  manuallyMarkConversationUnread: put<{ conversationId: string }>('/v2/direct-quib-manually-mark-unread'),
  postDirectQuibReadV3: post<{ conversationId: string }>('/v2/direct-quib-mark-read'),
  processDirectQuibMessageMetadata: put<{ message: string }>('/v2/direct-quib-message-metadata'),
  deleteDirectQuibConversationReactionsV3: del<{
    conversationId: string;
    messageId: string;
    reaction: string;
  }>('/v2/direct-quib-message-reaction'),
  getDirectQuibConversationReactionsV3: get<{ conversationId: string; messageId: string } & Page>(
    '/v2/direct-quib-message-reaction',
  ),
  putDirectQuibConversationReactionsV3: put<{ conversationId: string; messageId: string; reaction: string }>(
    '/v2/direct-quib-message-reaction',
  ),
  pinDirectQuibConversation: post<{ conversationId: string }>('/v2/direct-quib-pin-conversation'),
  unpinDirectQuibConversation: del<{ conversationId: string }>('/v2/direct-quib-pin-conversation'),
  pinDirectQuibMessage: post<{ conversationId: string; messageId: string }>('/v2/direct-quib-pin-message'),
  unpinDirectQuibMessage: del<{ conversationId: string; messageId: string }>('/v2/direct-quib-pin-message'),
  putDirectQuibV3: put<{
    conversationId: string;
    recipientZuns: number[];
    messageId: string;
    type: string;
    message: string;
    inReplyToId?: string;
    clientProcessedMetadata?: unknown;
  }>('/v2/direct-quib-send'),
  getDirectQuibUsers: get<{ q: string; excludeZuns?: string; vNext?: boolean } & Page>(
    '/v2/direct-quib-users',
    { vNext: 'boolean' },
  ),
  deleteSyncChannel: inQuery.del<{ base64PublicKey: string; base64Signature: string; channelId: string }>(
    '/v2/sync-channel',
  ),
  getSyncChannel: get<{ channelId: string; base64PublicKey: string; base64Signature: string }>(
    '/v2/sync-channel',
  ),
  updateSyncChannel: post<{
    base64PublicKey: string;
    base64Signature: string;
    channelId: string;
    message: string;
    messageHash: string;
  }>('/v2/sync-channel'),
  markSyncChannelMessageRead: post<{
    channelId: string;
    messageHash: string;
    base64PublicKey: string;
    base64Signature: string;
  }>('/v2/sync-channel-read'),
  searchDirectQuibInbox: get<{ q: string; category?: string } & Page>('/v2/search-direct-quib-inbox'),
};
