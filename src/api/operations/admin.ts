/*
 * Lists the routes for administration, incoming store and payment notifications, and the health
 * check. Several paths serve more than one operation and differ by verb alone, such as reading,
 * setting and resetting the dynamic configs.
 */
import type { QuibRecord } from '@/api/records/QuibRecord';
import { bare, del, get, type Page, patch, post, put } from './operation';

/**
 * The second argument of getAdminFeed names the type of each number and boolean filter declared
 * here. A new filter of either type belongs in both places, because the compiler's types don't
 * exist at runtime.
 */
export const adminOperations = {
  getAdminFeed: get<
    {
      /**
       * Like the other filters it is optional. Strings such as this one have no entry in the map
       * below.
       */
      type?: string;
      zun?: number;
      demoteViewedQuibs?: boolean;
      spreadOutAuthors?: boolean;
      includeReplies?: boolean;
      minScoreForMediumDistChannels?: number;
      /**
       * One string rather than an array, so a caller with several keywords has to join them first.
       */
      mutedKeywords?: string;
      includeTrendingQuibs?: boolean;
      requibsNumRequired?: number;
      followerLikedQuibsMinLikes?: number;
      includeHasReplyByFollowed?: boolean;
      hasReplyByFollowedMinTotalRepliesEngagement?: number;
      includeBoosted?: boolean;
      explorationCoefficient?: number;
      /**
       * Typed as a plain string, so the compiler doesn't catch a misspelt value.
       */
      ordering?: string;
    } & Page,
    { feed: { quib: QuibRecord }[] }
  >('/v2/admin-feed', {
    zun: 'number',
    demoteViewedQuibs: 'boolean',
    spreadOutAuthors: 'boolean',
    includeReplies: 'boolean',
    minScoreForMediumDistChannels: 'number',
    includeTrendingQuibs: 'boolean',
    requibsNumRequired: 'number',
    followerLikedQuibsMinLikes: 'number',
    includeHasReplyByFollowed: 'boolean',
    hasReplyByFollowedMinTotalRepliesEngagement: 'number',
    includeBoosted: 'boolean',
    explorationCoefficient: 'number',
  }),
  receiveCoinbaseCommerceWebhookEvent: bare.post('/coinbase-commerce-webhook-event'),
  adminAction: post('/v1/admin-action'),
  adminAddChannelModerator: post('/v1/admin-add-channel-moderator'),
  adminChangeChannelOwner: post('/v1/admin-transfer-channel-ownership'),
  adminUpdateChannelThreads: post('/v1/admin-update-channel-threads'),
  adminUpdateChannelsAllThreads: post('/v1/admin-update-channels-all-threads'),
  getAppBlockedUsers: bare.get('/v1/app-blocked-users'),
  setAppBlockedUsers: put('/v1/app-blocked-users'),
  getDynamicConfigs: bare.get('/v1/dynamic-configs'),
  setDynamicConfig: put('/v1/dynamic-configs'),
  resetDynamicConfig: del('/v1/dynamic-configs'),
  getHomeFeedGenerationHistory: get('/v1/home-feed-history'),
  updateJobQueue: put('/v1/job-queue'),
  clearJobQueue: del('/v1/job-queue'),
  setLowQualityUserBadness: put('/v1/set-low-quality-user-badness'),
  receiveAppStoreServerNotification: post('/v2/app-store-server-notifications'),
  receiveAppStoreServerNotificationSandbox: post('/v2/app-store-server-notifications-sandbox'),
  setChannelDistribution: put('/v2/channel-distribution'),
  getFeedPageViews: get('/v2/feed-page-views'),
  getFrameBlocklist: bare.get('/v2/frame-blocklist'),
  allocateInvites: patch('/v2/invites-available'),
  getNotificationGroupsAdmin: get('/v2/notification-groups-admin'),
  setBulkAutoUserQuality: put('/v2/set-bulk-auto-user-quality'),
  setBulkUserQuality: put('/v2/set-bulk-user-quality'),
  setUserQuality: put<{
    zun: number;
    /**
     * A closed set: any other value fails to compile, unlike in the bulk variants above, which
     * declare no request type here.
     */
    quality: 'high' | 'good' | 'neutral' | 'low' | 'spam' | 'automated' | 'harmful';
    /**
     * May be left out, as may the reason; a call needs just the user and the quality.
     */
    badness?: number;
    reason?: string;
  }>('/v2/set-user-quality'),
  getHealth: bare.get('/healthcheck'),
  getPendingAdminReviews: get<Page, { reviews?: { id: string }[] }>('/v2/pending-admin-reviews'),
  updatePendingAdminReview: patch<{ reviewId: string; approve: boolean }>('/v2/pending-admin-reviews'),
  resetOnboardingState: put<{ email: string }>('/v2/reset-onboarding-state'),
};
