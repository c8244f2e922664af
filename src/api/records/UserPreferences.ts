/**
 * Names the on/off settings, which `UserPreferences` maps to optional booleans beside a few
 * settings with fixed choices. A name added here becomes a key there with no further edit. An
 * absent switch reads as undefined, not false, so the code that reads it has to pick the default.
 */
type Switch =
  | 'pushNewDirectQuibs'
  | 'pushNewRepliesAndMentions'
  | 'pushFollows'
  | 'pushUnreadNotificationCounts'
  | 'pushRecommendedFollows'
  | 'pushTrendingQuibs'
  | 'pushTrendingCollections'
  | 'pushLocationUpdatesForFollowing'
  | 'pushAccountSuggestions'
  | 'pushChannelStreaks'
  | 'inAppTrendingMints'
  | 'inAppYourMints'
  | 'inAppLinkNearby'
  | 'inAppChannelStreaks'
  | 'inAppFeaturedFrames'
  | 'emailUnreadMessages'
  | 'emailPopularQuibs'
  | 'emailBookmarkedQuibs'
  | 'emailRecommendedUsers'
  | 'emailNewFeatures'
  | 'emailInviteStatusUpdates'
  | 'expandFavoriteFeeds'
  | 'expandActiveFeeds'
  | 'expandAllFeeds'
  | 'ackFrameTransactionRisks'
  | 'showWalletIntro'
  | 'disableBrimlarkWalletAutoVerification'
  | 'optOutChannelStreaks';

/** The settings that the backend keeps for a user. */
export type UserPreferences = { [key in Switch]?: boolean } & {
  defaultFeed?: 'home' | 'following';
  defaultDirectQuibInbox?: 'request' | 'block';
  /**
   * Unlike `defaultDirectQuibInbox`, this one can also be 'primary'.
   */
  recommendDirectQuibInbox?: 'primary' | 'request' | 'block';
  notificationsGrouping?: 'all' | 'priority';
  conversationRepliesShown?: 'all' | 'priority';
};
