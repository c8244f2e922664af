/*
 * Describes the channel routes: details, membership, invitations, streaks, ownership, favourites
 * and follows. Each entry joins a verb and a path to the types of its request and response. Many
 * operations share a path, so the verb decides what a request does. The entries without type
 * arguments, most of them at the end, declare no shape of their own.
 */
import type { ChannelCreationInfo, ChannelDetails, ChannelSettings } from '@/api/records/ChannelDetails';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import type { ChannelStreak } from '@/api/records/ChannelStreak';
import type { ChannelRole, ChannelUser } from '@/api/records/ChannelUser';
import type { UserRecord } from '@/api/records/UserRecord';
import { bare, del, get, type Page, patch, post, put } from './operation';

/** The channels with their own page on the home screen, and the default feed. */
export type HighlightedChannels = {
  channels: ChannelRecord[];
  /**
   * Both levels are optional, so a reader needs a default for a missing context as well as for a
   * context without a feed.
   */
  viewerContext?: { defaultFeed?: 'home' | 'following' };
};

/**
 * Shared by the four user listings: banned, all, invitable and managed. Without a query the
 * request names just the channel and the page. Listings that filter further add their own field by
 * intersection, so a field added here reaches all four.
 */
type UserSearch = { channelKey: string; query?: string } & Page;
type ChannelUsers = { users: ChannelUser[] };

/**
 * On the manage-channel-users path, GET lists, POST invites, PATCH answers an invitation and
 * DELETE removes from a role. The field for the affected user changes with the operation: banZun,
 * unbanZun, inviteZun or removeZun. The channel itself is called key in some requests and
 * channelKey in others, so copying a request from one entry to another can fail to compile. Number
 * and boolean fields of the GET requests are repeated in a type map after the path, as with
 * filterToMembers; page fields are not.
 */
export const channelsOperations = {
  getChannelBannedUsers: get<UserSearch, ChannelUsers>('/v1/channel-banned-users'),
  banUserFromChannel: post<{ channelKey: string; banZun: number }>('/v1/channel-banned-users'),
  unbanUserFromChannel: del<{ channelKey: string; unbanZun: number }>('/v1/channel-banned-users'),
  getChannelDetails: get<{ key: string }, { details: ChannelDetails }>('/v1/channel-details'),
  getChannelUsers: get<UserSearch & { filterToMembers?: boolean }, ChannelUsers>('/v1/channel-users', {
    filterToMembers: 'boolean',
  }),
  getChannelUsersForInvite: get<UserSearch, ChannelUsers>('/v1/invite-channel-users'),
  joinChannelViaCode: put<{ channelKey: string; inviteCode: string }>('/v1/join-channel-via-code'),
  getChannelUsersForManagement: get<UserSearch & { role?: ChannelRole }, ChannelUsers>(
    '/v1/manage-channel-users',
  ),
  inviteChannelUserToRole: post<{ inviteZun: number; channelKey: string; role: 'member' | 'moderator' }>(
    '/v1/manage-channel-users',
  ),
  respondToChannelInvite: patch<{ channelKey: string; role: 'member' | 'moderator'; accept: boolean }>(
    '/v1/manage-channel-users',
  ),
  removeChannelUserFromRole: del<{ removeZun: number; channelKey: string; role: 'member' | 'moderator' }>(
    '/v1/manage-channel-users',
  ),
  resetChannelInviteCode: put<{ channelKey: string }, { inviteCode: string }>(
    '/v1/reset-channel-invite-code',
  ),
  getChannel: get<{ key: string }, { channel: ChannelRecord }>('/v2/channel'),
  getChannelCreationInfo: bare.get<ChannelCreationInfo>('/v2/channel-creation-info'),
  getChannelFollowersYouKnow: get<{ channelKey: string } & Page, { users: UserRecord[] }>(
    '/v2/channel-followers-you-know',
  ),
  enableChannelNotifications: post<{ channelKey: string }, { success: boolean }>('/v2/channel-notifications'),
  disableChannelNotifications: del<{ channelKey: string }, { success: boolean }>('/v2/channel-notifications'),
  getActiveChannelStreak: get<{ zun: number }, { streak?: ChannelStreak }>('/v2/channel-streaks', {
    zun: 'number',
  }),
  startChannelStreak: post<{ channelKey: string }, { streak?: ChannelStreak }>('/v2/channel-streaks'),
  stopActiveChannelStreaks: bare.del('/v2/channel-streaks'),
  getChannelSettings: get<{ key: string }, { settings: ChannelSettings }>('/v2/channels-owned'),
  createChannel: post<{ key: string; zintsCost: number; idempotencyKey: string }>('/v2/channels-owned'),
  updateChannel: patch<{
    /**
     * Says which channel to change. No other field carries a new key, so this request can't
     * express renaming it.
     */
    key: string;
    /**
     * This and the fields below are optional, so a caller can send just what changes: { key:
     * 'birds', name: 'Birds' } is a complete request.
     */
    name?: string;
    imageUrl?: string;
    headerImageUrl?: string;
    description?: string;
    /**
     * A number like the zun fields elsewhere, but without a type map: in this table those
     * accompany GET operations alone.
     */
    ownerZun?: number;
    /**
     * Taken from the channel record's own type, so a change to the record's shape shows up here as
     * a compile error in callers.
     */
    headerAction?: ChannelRecord['headerAction'];
    publicQuibbing?: boolean;
  }>('/v2/channels-owned'),
  discoverChannels: get<{ currentChannelKey?: string } & Page, { channels: ChannelRecord[] }>(
    '/v2/discover-channels',
  ),
  addFavoriteFeed: post<{ feedKey: string }>('/v2/favorite-feeds'),
  setFavoriteFeedPosition: patch<{ feedKey: string; position: number; moveCurrentToPosition?: boolean }>(
    '/v2/favorite-feeds',
  ),
  removeFavoriteFeed: del<{ feedKey: string }>('/v2/favorite-feeds'),
  createFeedFollow: put<{ feedKey: string }>('/v2/feed-follows'),
  deleteFeedFollow: del<{ feedKey: string }>('/v2/feed-follows'),
  getHighlightedChannels: bare.get<HighlightedChannels>('/v2/highlighted-channels'),
  getUserChannels: get<
    { zun: number; category: 'follow' | 'member' | 'moderate' } & Page,
    { channels: ChannelRecord[] }
  >('/v2/user-channels', { zun: 'number' }),
  getUserQuibableChannels: get<{ forComposer?: boolean } & Page, { channels: ChannelRecord[] }>(
    '/v2/user-following-channels',
    { forComposer: 'boolean' },
  ),
  validateNewChannelKey: get<{ channelKey: string }, { valid: boolean; available: boolean }>(
    '/v2/validate-new-channel-key',
  ),
  getChannelPublic: get('/v1/channel'),
  getChannelFollowersPublic: get('/v1/channel-followers'),
  getUserChannelPublic: get('/v1/user-channel'),
  getUserFollowingChannelsPublic: get('/v1/user-following-channels'),
  getAllChannelsPublic: bare.get('/v2/all-channels'),
  getChannelFollowers: get('/v2/channel-followers'),
  recommendedChannels: get('/v2/channel-recommendations'),
  getChannelTopQuibbers: get('/v2/channel-top-quibbers'),
  getChannelHosts: get('/v2/get-channel-hosts'),
  getChannelRecsForQuib: get('/v2/get-channel-recs-for-quib'),
  getMostActiveChannels: get('/v2/most-active-channels'),
};
