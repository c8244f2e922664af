/*
 * Holds the tables behind the notification switches, one family each for push, in-app and email.
 * The screen turns each row into a switch: the key names the stored preference, and the two texts
 * become its title and the line below. After a save, the family's on or off event is sent with
 * that key, and after a failure wrapError, if there is one, shapes the error. Adding a switch
 * takes just a new row here, as long as its key is a field of UserPreferences.
 */
import { AmpEvent, MobileAmpEvent } from '@/analytics/events';
import type { TrackEvent } from '@/analytics/useAnalytics';
import type { UserPreferences } from '@/api/records/UserPreferences';
import {
  InAppNotificationUserPreferenceUpdateError,
  PushNotificationUserPreferenceUpdateError,
} from '@/errors/errors';

/**
 * Keeps only the preference fields that start with one of the three prefixes: 'pushFollows'
 * passes, 'conversationRepliesShown' does not. A misspelt key in a row therefore fails the type
 * check.
 */
type SwitchKey = Extract<keyof UserPreferences, `${'push' | 'inApp' | 'email'}${string}`>;

/** One way of being notified: its switches, each with a label and a sample, and the events for turning one. */
export type SwitchFamily = {
  /**
   * The order of the rows is their order on the screen.
   */
  rows: [key: SwitchKey, label: string, sample: string][];
  on: Parameters<TrackEvent>[0];
  off: Parameters<TrackEvent>[0];
  /**
   * When this is left out, usePreference reports the request's own error.
   */
  wrapError?: (error: unknown) => Error;
};

/**
 * The keys here begin with push, and the screen draws this family only while push permission is
 * granted.
 */
export const pushSwitches: SwitchFamily = {
  on: MobileAmpEvent.EnabledPushNotificationForType,
  off: MobileAmpEvent.DisabledPushNotificationForType,
  // The original error travels inside the new one, so its cause isn't lost.
  wrapError: error => new PushNotificationUserPreferenceUpdateError({ error }),
  rows: [
    ['pushNewDirectQuibs', 'Direct quibs', '@maren sent you a direct quib'],
    ['pushNewRepliesAndMentions', 'Replies & mentions', '@maren replied to your quib'],
    ['pushFollows', 'Follows', '@maren is now following you'],
    ['pushUnreadNotificationCounts', 'Unread notifications', 'You have 100 unread notifications'],
    ['pushRecommendedFollows', 'Recommended follows', 'New recommended people to follow'],
    ['pushTrendingQuibs', 'Trending quibs', '10 new trending quibs'],
    ['pushTrendingCollections', 'Trending collection mints', 'Vellomire: Alpaca'],
    ['pushLocationUpdatesForFollowing', 'Location updates', 'Maren is now in Los Angeles, CA, USA.'],
    [
      'pushAccountSuggestions',
      'Account setup suggestions',
      'Connect your Ethereum wallet to get more followers',
    ],
    ['pushChannelStreaks', 'Channel streaks', 'Your streak in /vellomire expires in 2 hours!'],
  ],
};

export const inAppSwitches: SwitchFamily = {
  on: AmpEvent.EnabledInAppNotificationForType,
  off: AmpEvent.DisabledInAppNotificationForType,
  wrapError: error => new InAppNotificationUserPreferenceUpdateError({ error }),
  rows: [
    ['inAppTrendingMints', 'Trending collection mints', 'Vellomire: Alpaca'],
    ['inAppYourMints', 'Your mints', 'You minted Vellomire: Alpaca'],
    ['inAppLinkNearby', 'Nearby', 'Maren is in Los Angeles, CA'],
    ['inAppChannelStreaks', 'Channel streaks', 'Keep your streak in /vellomire'],
    ['inAppFeaturedFrames', 'Featured frames', 'Tidepool is trending'],
  ],
};

/**
 * There is no wrapError in this family, so a failed email switch reports the plain request error.
 */
export const emailSwitches: SwitchFamily = {
  on: AmpEvent.EnabledEmailNotificationForCategory,
  off: AmpEvent.DisabledEmailNotificationForCategory,
  rows: [
    [
      'emailUnreadMessages',
      'Unread Messages',
      'Daily email only if you have unread mentions, replies or direct quibs',
    ],
    ['emailPopularQuibs', 'Popular Quibs', 'Weekly email with three popular quibs from your network'],
    ['emailBookmarkedQuibs', 'Bookmarks', 'Weekly email with your bookmarked quibs'],
    [
      'emailRecommendedUsers',
      'Recommended Users',
      'Weekly email with a new user or channel to follow based on your interests',
    ],
    [
      'emailNewFeatures',
      'New Features',
      'Email whenever new new major features or protocol changes are released',
    ],
    [
      'emailInviteStatusUpdates',
      'Invites',
      "Get an email whenever someone accepts an invite you've sent out",
    ],
  ],
};
