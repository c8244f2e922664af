/*
 * Answers the calls about the session as a whole, in three groups by how far the caller has got:
 * some need no account, some need an account that may not have a person yet, and the rest need a
 * viewer. Many answers are constants in the shape that the client expects. The calls with an
 * effect write to channel followers, to the uploads or to the viewer's preferences.
 */
import { randomUUID } from 'node:crypto';
import { type AccountHandlers, done, type Handlers, type OpenHandlers, pageOf } from '../core/handler';
import { unseenFeeds } from '../feed/feeds';
import { interestTopics } from '../onboarding/interests';

export const openSession: OpenHandlers = {
  getClientConfig: () => ({ result: { ios: {}, android: {}, server: { maintenance: false } } }),
  getProductCatalog: () => ({ result: { catalog: [] } }),
  getHealth: () => done,
  recordAnalyticsEvents: () => done,
};

/** What the app tells or asks while the account may still be on its way through the sign-up. */
export const accountSession: AccountHandlers = {
  getOnboardingInterests: ({ input, state }) => {
    const { page, next } = pageOf(interestTopics, input);
    // Topics without a channel of the same key are dropped after the paging, so a page can be
    // shorter than requested while `next` still leads on.
    const known = page.filter(({ type }) => state.channels.has(type));
    return { result: { interests: known.map(group => ({ type: 'wrapped', content: { group } })) }, next };
  },
  submitSelectedOnboardingInterests: ({ input, account, state }) => {
    for (const { content } of input.interests) {
      const { groupType, channelKey } = content as { groupType?: string; channelKey?: string };
      // An interest may name its channel in either field, and channelKey wins when both are there.
      // A key without a channel is skipped by the optional chaining below.
      const channel = state.channels.get(channelKey ?? groupType ?? '');
      // An account in the middle of the sign-up may have no person yet; then nobody is added and
      // the call still succeeds. Choosing the same channel twice adds one follower.
      if (account.person) channel?.followers.add(account.person.zun);
    }
    return done;
  },
  generateImageUploadUrl: ({ state }) => {
    const id = randomUUID();
    // Announces the upload before its content exists. For this id `get` gives undefined, just as
    // for an unknown one, so only `has` tells the two apart.
    state.uploads.set(id, undefined);
    return { result: { url: `/_uploads/${id}`, optimisticImageId: id } };
  },
  registerDevice: () => done,
  unregisterDevice: () => done,
  setContactsDeviceState: () => done,
};

export const session: Handlers = {
  // Only newUserStatus and modOfChannelKeys depend on the person; the rest is constant. The target
  // of 5 follows is also the point where isNew in the feeds turns false and popular quibs stop
  // filling the home feed.
  getUserAppContext: ({ state, viewer }) => ({
    result: {
      context: {
        canAddLinks: true,
        regularQuibByteLimit: 320,
        longQuibByteLimit: 1_024,
        enabledVideoAutoplay: true,
        newUserStatus: viewer.isNewcomer ? { showFollowsBanner: true, targetFollowingCount: 5 } : undefined,
        notificationTabsV2: [
          { id: 'priority', name: 'Priority' },
          { id: 'all', name: 'All' },
        ],
        modOfChannelKeys: [...state.channels.values()]
          .filter(({ moderatorZun }) => moderatorZun === viewer.zun)
          .map(({ key }) => key),
        quibActions: [
          {
            id: 'remind-tomorrow',
            name: 'Remind me tomorrow',
            octicon: 'clock',
            action: { actionType: 'post', postUrl: 'https://reminders.example/tomorrow' },
          },
          {
            id: 'read-aloud',
            name: 'Read it aloud',
            octicon: 'unmute',
            action: { actionType: 'post', postUrl: 'https://aloud.example/read' },
          },
        ],
      },
    },
  }),

  // Nothing is sent to the URL. Its text alone picks the answer: one with "aloud" in it gets the
  // listening message, and any other gets the reminder.
  postQuibAction: ({ input }) => ({
    result: {
      response: input.quibActionPostUrl.includes('aloud')
        ? { type: 'message', message: 'Ready to listen', link: 'https://aloud.example/listen' }
        : { type: 'message', message: 'You will hear from me tomorrow' },
    },
  }),

  getUserPreferences: ({ viewer }) => ({ result: { preferences: viewer.preferences } }),
  setUserPreferences: ({ input, viewer }) => {
    // Merges into the existing object: preferences that the input doesn't mention keep their
    // values.
    Object.assign(viewer.preferences, input.preferences);
    return done;
  },

  // Only channelFeeds is computed, at the cost of one feedOf pass for each feed in it. The counts
  // are fixed at zero.
  getUnseen: ({ state, viewer }) => ({
    result: {
      notificationsCount: 0,
      notificationTabs: [],
      inboxCount: 0,
      channelFeeds: unseenFeeds(state, viewer),
      zintTransactionCount: 0,
    },
  }),

  getNotificationsForTab: () => ({ result: { notifications: [] } }),
  // This and the next two calls store nothing, which agrees with the empty tab above and the zero
  // counts of getUnseen.
  markAllNotificationsRead: () => done,
  markAllTabNotificationsSeen: () => done,
  setLastCheckedTimestamp: () => done,
  getDirectQuibInbox: () => ({
    result: { conversations: [], requestsCount: 0, hasUnreadRequests: false, hasArchived: false },
  }),

  getInvitesAvailable: () => ({ allocatedInvitesCount: 3 }),
  getBrimlarkSponsoredInvites: () => ({ result: { invites: [] } }),
  discoverApps: () => ({ result: { apps: [] } }),
  getFavoriteFrames: () => ({ result: { frames: [] } }),
  getActiveChannelStreak: () => ({ result: {} }),
  getRemoteSiwvRequest: () => ({ result: {} }),
  markPromptedFor: () => done,
  dismissNewUserFollowInstructions: () => done,
  markAllZintTransactionsRead: () => done,
};
